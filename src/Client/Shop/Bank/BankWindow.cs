using Game.Analytics;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

public enum BankOpenPlacementIds { None = 0, UpgradeTalent = 1, UpgradeEquipment = 2 }

/// <summary>What has sent the player for crystals.</summary>
public sealed class BankWindowData : UIData
{
    public BankOpenPlacementIds placementId;
    public string triggerId = "";

    public string TriggerSourceId => placementId.ToString();
}

/// <summary>The bank where there is no menu: crystals and offers alone.</summary>
public sealed class BankWindow : UIView<BankWindowData>, IUIFullScreen
{
    [Inject] readonly PurchaseProductAnalyticsController reports = null!;
    [Inject] readonly UserModel user = null!;

    CurrencyBankTab crystalTab = null!;
    SpecialOfferBankTab specialTab = null!;

    public string Crystals => $"{user.Crystal.Current}";

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => ScriptLocalization.Bank_Title, EButtonColor.Blue, "menu/bank");
        frame.Header.AddPart("Balance").PreferredSize(280, 64).AddNumberPill("currency/crystal", "", 24, 0, 240).Bind(() => Crystals);

        // Three cards need the whole width of the well.
        var list = frame.Body.AddList(0, new Margins(0, 0, 0, 30)).Fill(-10, 0, -10);
        crystalTab = list.Content.AddPart(new CurrencyBankTab { BankTabType = TypeBankTab.Crystal });
        specialTab = list.Content.AddPart<SpecialOfferBankTab>();
    }

    protected override void OnOpen()
    {
        reports.PL_SendBankOpen(0);
        crystalTab.SetLifetime(Lifetime, updateOnEnable: true);
        crystalTab.InitAnalyticData(Data);
        specialTab.SetLifetime(Lifetime, updateOnEnable: true);
        user.Crystal.SubscribeOnChange(Lifetime, _ => RaisePropertyChanged(nameof(Crystals)));
    }
}
