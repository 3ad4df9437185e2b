using Game.Net;
using Game.Shop;
using Platform;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>One trigger offer before a moving picture: its goods, its time, and its price beside the usual one.</summary>
public sealed class TriggeredOfferLot : ALifetimeInitializeBindableBehaviour
{
    const int LargeCells = 6;

    [Inject] readonly TriggeredOfferController offers = null!;
    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly IAPController store = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly EquipmentRewardController receivedEquipment = null!;
    [Inject] readonly SpineAnimationController backgrounds = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    InitDataLot lot = null!;
    UiRect background = null!;
    CustomGridLayoutGroup grid = null!;

    public string Title => TriggeredOfferController.TitleOf(Offer);

    public string? TimeLeftTriggerOfferString => timers.GetTimerValueInString(TypeFormatTime.Days, TimerKind.TriggeredOffers, Offer.Id, shortFormat: true);
    public bool EnablePanelTimer => rpc.Connected && timers.GetTimerInfo(TimerKind.TriggeredOffers, Offer.Id) != null;
    public bool IsButtonActive => !offers.TriggerOfferPurchasingState && rpc.Connected;
    public Price Price => Price.Money(purchases.GetPriceText(Offer.ProductDescriptorId));

    /// <summary>What it would cost at other times.</summary>
    public string ProfitText => purchases.GetPriceText(Offer.DiscountDescriptorId);

    public List<LootDescriptor> LootCollection => [.. lot.OfferData.Loot.OrderBy(loot => loot.Type)];

    TriggerOfferDescriptor Offer => lot.OfferData.Descriptor;

    public void Init(Lifetime lifetime, InitDataLot shown)
    {
        // A panel that is used again gives its old background back.
        ResetDefinition();
        lot = shown;
        SetLifetime(lifetime);
    }

    public void OnClickBuyOffer()
    {
        if (!purchases.CheckConnected() || offers.TriggerOfferPurchasingState)
            return;

        var bought = lot;
        offers.BuyTriggerOffer(bought, () =>
        {
            offers.Report(bought, isBought: true);
            if (uiConfig.EquipmentRewardWindow.View == null)
                receivedEquipment.ShowReceived();
        });
    }

    protected override void Build(UiRect root)
    {
        root.Object.Add(new VerticalGroup { Padding = new Margins(30, 34, 30, 36), Spacing = 16 });
        background = root.AddPart("Background").Fill(9, 9, 9, 9).IgnoreLayout();
        background.Object.Add<Mask>();
        root.AddPicture("shop/frame").Fill().IgnoreLayout();

        root.AddText(() => Title, Theme.Title).PreferredSize(height: 80);
        root.AddTimerPill(() => TimeLeftTriggerOfferString).ShowIf(() => EnablePanelTimer);
        root.AddPart("View").PreferredSize(height: 250);
        var cells = root.AddGrid(3, 0, 0, spacing: 22, centresLastRow: true);
        cells.BindList(() => LootCollection, (OfferLootItem cell, LootDescriptor loot) => cell.Init(Lifetime!, loot));
        grid = cells.Object.Get<CustomGridLayoutGroup>()!;

        var price = root.AddPart("Buy").PreferredSize(height: Buttons.Height + 10);
        price.AddPriceButton(() => Price, OnClickBuyOffer).Anchor(Alignment.Bottom, 0, 0, 380, Buttons.Height).EnableIf(() => IsButtonActive);
        price.AddOldPrice(() => ProfitText).Anchor(Alignment.Centre, -296, 4, 196, 64);
        root.AddSticker(() => $"-{Offer.ProfitPercent}<size=36>%</size>").Anchor(Alignment.BottomRight, -34, -24, 160, 160);
    }

    protected override void OnLifetimeInitialized()
    {
        offers.OnTriggerOfferPurchasing.Subscribe(Lifetime!, _ => RaisePropertyChanged(nameof(IsButtonActive)));
        rpc.OnNetworkStateChanged.Subscribe(Lifetime!, _ => RebindAll());
        store.OnIAPInitialized.Subscribe(Lifetime!, RebindAll);
        timers.OnTimerIsOver.Subscribe(Lifetime!, (_, _) => RaisePropertyChanged(nameof(EnablePanelTimer)));
        backgrounds.SetupSpineAnimation(Lifetime!, OfferBackgrounds.Of(Offer), background);
        grid.cellSize = new(lot.OfferData.Loot.Count <= LargeCells ? 200 : 180);
        MakeBindReadyAndRebindAll();
    }
}
