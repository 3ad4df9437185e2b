using Game.Net;
using Game.Shop;
using Platform;
using Settings.Game.Entity;

namespace Game.UI.Views;

/// <summary>The lots of the special offer that are still to be had, the cheapest first, and below them the trigger offers.</summary>
public sealed class SpecialOfferBankTab : ATab
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly TriggeredOfferController triggerOffers = null!;
    [Inject] readonly IAPController store = null!;
    [Inject] readonly Events events = null!;

    /// <summary>The popup has a title of its own.</summary>
    public bool HasTitle { get; init; } = true;

    public List<SpecialOfferLotDescriptor> SpecialOffers =>
        [.. bank.SpecialOffersDescriptors.Where(lot => !bank.CheckIfPurchasedSpecialLot(lot)).OrderBy(PriceOf).ThenByDescending(lot => lot.ProfitPercent)];

    public List<InitDataLot> TriggerOffers =>
        [.. triggerOffers.AllTriggerOffers.OrderBy(offer => offer.Dto.OfferEndTimeUtc)
            .Select(offer => new InitDataLot(offer, TriggerOpening: false, LocationTriggerOffer.Shop))];

    public bool EnableSpecialOffers => bank.HasAvailableSpecialOffer;
    public bool EnableTriggerOffers => triggerOffers.HaveAnyTriggerOffers;
    public bool EnableNoOffer => !EnableSpecialOffers && !EnableTriggerOffers;
    public bool EnablePanelTimer => EnableSpecialOffers && !bank.IsSpecialOfferInfinite && bank.HaveActiveTimerSpecialOffer && rpc.Connected;
    public string? TimerText => bank.TimeLeftSpecialOfferString;

    public override void UpdateView() => RebindAll();

    protected override void Build(UiRect root)
    {
        if (HasTitle)
            root.AsShopSection(EButtonColor.Red, () => ScriptLocalization.Bank_Offers);
        else
            root.Object.Add(new VerticalGroup { Spacing = 18 });

        root.AddTimerPill(() => TimerText).ShowIf(() => EnablePanelTimer);
        AddLots().ShowIf(() => EnableSpecialOffers).BindList(() => SpecialOffers, (SpecialOfferLotPanel panel, SpecialOfferLotDescriptor lot) =>
            panel.Init(Lifetime!, lot, SpecialOffers.IndexOf(lot)));
        AddLots().ShowIf(() => EnableTriggerOffers).BindList(() => TriggerOffers, (TriggeredOfferLot panel, InitDataLot lot) => panel.Init(Lifetime!, lot));

        var empty = root.AddPart("NoOffers").PreferredSize(height: 190).ShowIf(() => EnableNoOffer).AddPicture("row/done").Fill(12, 0, 12).Rect;
        empty.AddIcon("menu/gift", 110, 95, 130).IsMuted = true;
        empty.AddText(() => ScriptLocalization.Bank_NoOffers, Theme.Note with { Size = 36 }, Alignment.Left, wraps: true).Fill(210, 0, 30);

        UiRect AddLots()
        {
            var column = root.AddPart("Lots");
            column.Object.Add(new VerticalGroup { Padding = new Margins(12, 0, 12, 0), Spacing = 24 });
            return column;
        }
    }

    protected override void OnLifetimeInitialized()
    {
        store.OnIAPInitialized.Subscribe(Lifetime!, RebindAll);
        bank.OnChangeSpecialOffers.Subscribe(Lifetime!, RebindAll);
        triggerOffers.OnTriggerOffersChanged.Subscribe(Lifetime!, RebindAll);
        events.OnPause.Subscribe(Lifetime!, _ => RebindAll());
        rpc.OnNetworkStateChanged.Subscribe(Lifetime!, _ => RebindAll());
        MakeBindReadyAndRebindAll();
    }

    double PriceOf(SpecialOfferLotDescriptor lot) => (double?)store.GetProductMetadata(lot.ProductDescriptorId)?.Price ?? bank.PriceInDollarSpecialOffer(lot);
}
