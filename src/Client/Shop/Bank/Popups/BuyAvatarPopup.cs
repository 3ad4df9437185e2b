using Game.Analytics;
using Game.Shop;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed class BuyAvatarPopupData : UIData
{
    public required AvatarInfo AvatarInfo;
}

/// <summary>Sells an avatar, which the player then wears.</summary>
public sealed class BuyAvatarPopup : UIView<BuyAvatarPopupData>
{
    [Inject] readonly AvatarController avatars = null!;
    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UIRoots roots = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    public Sprite? AvatarIcon => avatars.GetAvatar(Avatar);
    public bool IsSpecialOffer => Offer.ProfitPercent > 0;
    public string ProfitPercent => $"-{Offer.ProfitPercent}<size=36>%</size>";
    public string OldCost => $"{(Offer.ProfitPercent >= 100 ? 0 : Offer.Cost * 100 / (100 - Offer.ProfitPercent))}";
    public Price Price => IsForGold ? Price.Gold(Offer.Cost, user.Gold.Current) : Price.Crystals(Offer.Cost, user.Crystal.Current);
    public bool EnoughCurrency => Offer.PaymentType != PaymentType.Ad && Price.CanPay;

    AvatarDescriptor Avatar => Data!.AvatarInfo.AvatarDescriptor;
    MarketOfferDescriptor Offer => Data!.AvatarInfo.MarketOfferDescriptor!;
    bool IsForGold => Offer.PaymentType == PaymentType.Gold;

    public void OnBuyClick()
    {
        if (EnoughCurrency)
        {
            roots.EventSystem.enabled = false;
            purchases.BuyMarketOffer(Offer.Id, OnSuccess, _ => roots.EventSystem.enabled = true);
        }
        else if (Offer.PaymentType != PaymentType.Ad)
        {
            uiConfig.InfoPopup.Open(new InfoPopupData
            {
                Title = IsForGold ? ScriptLocalization.InsufCoinsTitle : ScriptLocalization.InsufCrystalTitle,
                Content = IsForGold ? ScriptLocalization.InsufCoinsText : ScriptLocalization.InsufCrystalText,
                OkText = ScriptLocalization.GoToShopButton,
                AcceptEvent = () => uiConfig.GoToBank(IsForGold ? TypeBankTab.Gold : TypeBankTab.Crystal),
            });
        }
    }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.BuyAvatar_Title).Body;
        var stage = body.AddPart("Avatar").PreferredSize(height: 420);
        stage.AddRays(Theme.Cream).Anchor(Alignment.Centre, 0, 0, 640, 640);
        stage.AddAvatar(() => new AvatarFace(AvatarIcon, AvatarKind.Premium)).Anchor(Alignment.Centre, 0, 0, 340, 340);
        stage.AddSticker(() => ProfitPercent).Anchor(Alignment.Centre, 180, -130, 160, 160).ShowIf(() => IsSpecialOffer);

        var price = body.AddPart("Buy").PreferredSize(height: Buttons.Height);
        price.Object.Add<EnterAnswer>();
        price.AddOldPrice(() => OldCost).Anchor(Alignment.Centre, -310, 0, 150, 64).ShowIf(() => IsSpecialOffer);
        price.AddPriceButton(() => Price, OnBuyClick).Anchor(Alignment.Centre, 0, 0, Buttons.Width, Buttons.Height);
    }

    protected override void OnOpen()
    {
        foreach (var balance in (ValueSubscriber<int>[])[user.Gold, user.Crystal])
            balance.SubscribeOnChange(Lifetime, _ => RaisePropertyChanged(nameof(Price)));
    }

    void OnSuccess()
    {
        analytics.SendAvatarStatusEvent(1, $"{Avatar.Type}", "Premium");
        avatars.SetCurrentAvatar(Avatar.Type);
        roots.EventSystem.enabled = true;
        CloseSelf();
    }
}
