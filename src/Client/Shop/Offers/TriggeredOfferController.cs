using Game.Analytics;
using Game.Net;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Shop;

/// <summary>A trigger offer that is on sale now.</summary>
public sealed class TriggerOfferData
{
    /// <summary>It came with the last list, and has not been shown.</summary>
    public bool IsNew;

    public TriggerOfferDto Dto = null!;
    public TriggerOfferDescriptor Descriptor = null!;
    public List<LootDescriptor> Loot = [];

    /// <summary>The smallest and the largest date both mean that it has none.</summary>
    public bool HasEnd => Dto.OfferEndTimeUtc != DateTime.MinValue && Dto.OfferEndTimeUtc != DateTime.MaxValue;
}

/// <summary>Where an offer is shown.</summary>
public enum LocationTriggerOffer { Trigger = 0, Shop = 1, Window = 2 }

/// <summary>An offer as one view shows it.</summary>
/// <param name="TriggerOpening">It is shown because it has just been triggered.</param>
public sealed record InitDataLot(TriggerOfferData OfferData, bool TriggerOpening, LocationTriggerOffer LocationTriggerOffer);

/// <summary>Offers for real money that a finished chapter or a new level puts on sale for a while. Each has a timer with its descriptor's id.</summary>
public sealed class TriggeredOfferController : Controller
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly ServerChangesController changes = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly LateGoodsController lateGoods = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    Signal onChanged = null!;
    Signal<bool> onPurchasing = null!;

    /// <summary>In the server's order; the first list comes with the profile.</summary>
    public List<TriggerOfferData> AllTriggerOffers { get; private set; } = [];

    /// <summary>All that the settings have, on sale or not.</summary>
    public List<TriggerOfferDescriptor> TriggerDescriptors { get; private set; } = [];

    public ISignalSubsribe OnTriggerOffersChanged => onChanged;
    public ISignalSubsribe<bool> OnTriggerOfferPurchasing => onPurchasing;
    public bool TriggerOfferPurchasingState { get; private set; }

    public int TriggerOffersCount => AllTriggerOffers.Count;
    public bool HaveAnyTriggerOffers => TriggerOffersCount > 0;
    public bool CanShowTriggerOffer => HaveAnyTriggerOffers && rpc.Connected;
    public bool CanShowTimerTriggeredOffers => CanShowTriggerOffer && timers.GetTimerInfo(TimerKind.TriggeredOffers).Any();

    /// <summary>The time left of the offer that ends first; empty when none ends.</summary>
    public string? TimeLeftTriggerOffers => AllTriggerOffers.Where(offer => offer.HasEnd).MinBy(offer => offer.Dto.OfferEndTimeUtc) is { } first
        ? timers.GetTimerValueInString(TypeFormatTime.Days, TimerKind.TriggeredOffers, first.Dto.DescriptorId, shortFormat: true)
        : "";

    public double PriceInDollarTriggerOffer(TriggerOfferDescriptor offer) => PriceInDollarTriggerOffer(offer.ProductDescriptorId);
    public double PriceInDollarTriggerOffer(int productDescriptorId) => purchases.GetPriceInDollar(productDescriptorId);

    public static string TitleOf(TriggerOfferDescriptor offer) => offer.Type == TriggerType.LevelUp
        ? string.Format(ScriptLocalization.TriggerOffer_Level, offer.UserLevel)
        : string.Format(ScriptLocalization.TriggerOffer_Chapter, offer.Chapter);

    public bool IsOfferedAtLevel(int level) => TriggerDescriptors.Exists(offer => offer.Type == TriggerType.LevelUp && offer.UserLevel == level);

    /// <summary>Takes the server's list; what was not in the last one is new.</summary>
    public void InitTriggerOffers(List<TriggerOfferDto>? offers)
    {
        AllTriggerOffers = [.. (offers ?? []).Select(Take).OfType<TriggerOfferData>()];
        foreach (var offer in AllTriggerOffers.Where(offer => offer.HasEnd && timers.GetTimerInfo(TimerKind.TriggeredOffers, offer.Dto.DescriptorId) == null))
            timers.AddTimer(new TimerInfo(TimerKind.TriggeredOffers, offer.Dto.OfferEndTimeUtc, offer.Dto.DescriptorId));
        onChanged.Fire();
    }

    public void MarkOffersWasShown(IEnumerable<TriggerOfferData> offers)
    {
        foreach (var offer in offers)
            offer.IsNew = false;
    }

    public void BuyTriggerOffer(InitDataLot lot, Action? onSuccess, Action? onFail = null)
    {
        SetPurchasing(true);
        purchases.BuyTriggerOffer(lot.OfferData.Descriptor, () =>
        {
            onSuccess?.Invoke();

            // Until the list is fetched anew, the offer would stand there to be bought again.
            AllTriggerOffers.Remove(lot.OfferData);
            onChanged.Fire();
            RequestOffers();
            SetPurchasing(false);
        }, _ =>
        {
            onFail?.Invoke();
            SetPurchasing(false);
        });
    }

    public void Report(InitDataLot lot, bool isBought)
    {
        var offer = lot.OfferData.Descriptor;
        var chapter = (int)campaign.CampaignProgress.ChapterId;
        analytics.PL_SendTriggerOffer(isBought ? 1 : 0, chapter, offer.Id, offer.ProfitPercent, PriceInDollarTriggerOffer(offer), lot.LocationTriggerOffer);
    }

    protected override void OnPreinitialize()
    {
        onChanged = new(Lifetime);
        onPurchasing = new(Lifetime);
        TriggerDescriptors = [.. settings.Offers.OfType<TriggerOfferDescriptor>()];
    }

    protected override void OnInitialize()
    {
        changes.OnServerChanges.Subscribe(Lifetime, flags =>
        {
            if (flags.HasFlag(NotifyFlags.NewTriggerOffer))
                RequestOffers();
        });
        timers.OnTimerIsOver.Subscribe(Lifetime, (action, timer) =>
        {
            if (action == TimerAction.Finished && timer.TimerKind == TimerKind.TriggeredOffers)
                RequestOffers();
        });
        events.OnPause.Subscribe(Lifetime, paused =>
        {
            if (!paused)
                RequestOffers();
        });

        // The late goods may be those of a trigger offer, which is then sold.
        lateGoods.OnArrived.Subscribe(Lifetime, RequestOffers);

        // Their gold grows with the player's chapter, which may also be known later than the first list.
        campaign.OnCampaignChanged.Subscribe(Lifetime, () =>
        {
            AllTriggerOffers.ForEach(offer => offer.Loot = LootOf(offer.Descriptor));
            onChanged.Fire();
        });
    }

    void RequestOffers() =>
        rpc.RequestState(new TriggerOfferDataRequest(), RequestOffers).OnSuccess(answer => InitTriggerOffers(answer.TriggerOfferData?.Offers));

    /// <summary>None for an offer that the settings don't know: it could be neither shown nor bought.</summary>
    TriggerOfferData? Take(TriggerOfferDto record)
    {
        if (AllTriggerOffers.Find(offer => offer.Dto.DescriptorId == record.DescriptorId) is { } known)
        {
            known.IsNew = false;
            known.Dto = record;
            return known;
        }

        if (TriggerDescriptors.Find(row => row.Id == record.DescriptorId) is not { } descriptor)
            return null;

        return new TriggerOfferData { IsNew = true, Dto = record, Descriptor = descriptor, Loot = LootOf(descriptor) };
    }

    List<LootDescriptor> LootOf(TriggerOfferDescriptor offer) => settingsCache.GetLootWithCoefficientByBundle(offer.BundleGroup) ?? [];

    void SetPurchasing(bool isPurchasing)
    {
        TriggerOfferPurchasingState = isPurchasing;
        onPurchasing.Fire(isPurchasing);
    }
}
