using Game.Analytics;
using Game.Shop;
using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>The way to the special offer, while a lot is left.</summary>
public sealed class SpecialOfferHudButton : HudButton
{
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly MarketingAnalyticsController marketing = null!;

    public string? Caption => bank.HaveActiveTimerSpecialOffer ? bank.TimeLeftSpecialOfferStringShort : ScriptLocalization.Bank_Offers;

    protected override bool IsShown => bank.HasAvailableSpecialOffer;

    public override void OnButtonClick()
    {
        uiConfig.SpecialOfferPopup.Open(new SpecialOfferPopupData());
        marketing.SendAppsFlyerEvent(AnalyticsEvent.bank_press);
    }

    protected override void Watch(Lifetime lifetime) => bank.OnActivitySpecialOffers.Subscribe(lifetime, _ => UpdateView());

    protected override void Build(UiRect root)
    {
        AddTile(root, "pack/crystal-5", () => Caption).WithBadge(() => "%", EButtonColor.Red);
        root.Children[^1].EverySecond();
    }
}

/// <summary>The way to the trigger offers, with the time of the one that ends first.</summary>
public sealed class TriggeredOfferHudButton : HudButton
{
    [Inject] readonly TriggeredOfferController offers = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly MarketingAnalyticsController marketing = null!;

    public string? Caption => offers.CanShowTimerTriggeredOffers ? offers.TimeLeftTriggerOffers : ScriptLocalization.Bank_Offers;

    protected override bool IsShown => offers.HaveAnyTriggerOffers;

    public override void OnButtonClick()
    {
        uiConfig.TriggeredOfferView(offers.TriggerOffersCount).Open(new TriggeredOfferWindowData { LocationTriggerOffer = LocationTriggerOffer.Window });
        marketing.SendAppsFlyerEvent(AnalyticsEvent.bank_press);
    }

    protected override void Watch(Lifetime lifetime) => offers.OnTriggerOffersChanged.Subscribe(lifetime, UpdateView);

    protected override void Build(UiRect root)
    {
        AddTile(root, "menu/gift", () => Caption).WithBadge(() => "%", EButtonColor.Red);
        root.Children[^1].EverySecond();
    }
}
