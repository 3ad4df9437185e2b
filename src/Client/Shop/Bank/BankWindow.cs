using Game.Analytics;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

public enum BankOpenPlacementIds { None = 0, UpgradeTalent = 1, UpgradeEquipment = 2 }

/// <summary>The feature that has sent the player to buy crystals.</summary>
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

    CurrencyBankTab crystalTab = null!;
    SpecialOfferBankTab specialTab = null!;

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => ScriptLocalization.Bank_Title, EButtonColor.Blue, "menu/bank");

        // The shelves are made for the page, which is a little wider than the well.
        var list = frame.Body.AddList(0, new Margins(0, 0, 0, 30)).Fill();
        list.Content.LocalScale = new(0.95f);
        crystalTab = list.Content.AddPart(new CurrencyBankTab { BankTabType = TypeBankTab.Crystal });
        specialTab = list.Content.AddPart<SpecialOfferBankTab>();
    }

    protected override void OnOpen()
    {
        reports.PL_SendBankOpen(0);
        crystalTab.SetLifetime(Lifetime, updateOnEnable: true);
        crystalTab.InitAnalyticData(Data);
        specialTab.SetLifetime(Lifetime, updateOnEnable: true);
    }
}
