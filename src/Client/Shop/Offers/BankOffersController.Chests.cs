using Game.Net;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Shop;

// Chests and their keys. The common chest is opened by a video when there is no key.
public sealed partial class BankOffersController
{
    [Inject] readonly ItemDataToItemDtoConverter items = null!;

    Signal onChangeChestOffers = null!;
    Signal<bool> onChestAvailableChanged = null!;

    /// <summary>Fires when the cooldown of the advert's chest may have changed.</summary>
    public ISignalSubsribe OnChangeChestOffers => onChangeChestOffers;

    public ISignalSubsribe<bool> OnChestAvailableChanged => onChestAvailableChanged;

    /// <summary>A chest can be opened for nothing: with a key, or for a video.</summary>
    public bool ChestAvailable { get; private set; }

    public IEnumerable<PersistenceValueSubscriber<int>> Keys => user.Keys;

    /// <summary>All keys together.</summary>
    public int ChestRewardAmount => Keys.Sum(keys => keys.Current);

    /// <summary>The cooldown of the advert's chest, while one runs.</summary>
    public TimerInfo? TimeForLocalNotifChestAd => timers.GetTimerInfo(TimerKind.ChestAd).FirstOrDefault();

    public string? TimeLeftChestAdString => timers.GetTimerValueInString(TypeFormatTime.Hours, TimerKind.ChestAd, shortFormat: true);

    /// <summary>The one that the bank shows, and that a key opens.</summary>
    public ChestOfferDescriptor? GetDearestChestOffer(ChestType type) =>
        ChestOfferDescriptors.Where(offer => offer.Type == type).OrderBy(offer => offer.CrystalCost).LastOrDefault();

    /// <summary>The offer of this type that follows the one with the index; the last one follows itself.</summary>
    public ChestOfferDescriptor? GetOfferWhenReopeningChest(int index, ChestType type) =>
        ChestOfferDescriptors.Where(offer => offer.Type == type).OrderBy(offer => offer.Index).Take(index + 2).LastOrDefault();

    public List<EquipmentData> GetRewardForOpenChest(InventoryDeltaDto delta) => items.ConvertEquipment(delta.Created);

    public void BuyChestOffer(ChestOfferDescriptor offer, Action<InventoryDeltaDto>? onSuccess, Action<ErrorCode>? onFail = null) =>
        purchases.BuyChestOffer(offer.Id, onSuccess, onFail);

    /// <summary>Nothing is called when the day's adverts are used up, or when the player closes the video early.</summary>
    /// <param name="onNoVideo">There is none, or it did not load.</param>
    public void OpenChestForAdd(ChestOfferDescriptor offer, Action<InventoryDeltaDto>? onSuccess, Action<ErrorCode>? onFail, Action? onNoVideo)
    {
        if (!videos.AdIsAvailable(AdAction.OpenChest)) return;

        if (!videos.HaveCachedRewardedVideo) onNoVideo?.Invoke();
        else videos.ShowRewardedVideo(RewardedVideoPlacement.OpenChest, Lifetime, _ => purchases.BuyChestOffer(offer.Id, onSuccess, onFail, isWatched: true), onNoVideo);
    }

    /// <summary>After an advert has paid for the chest. When the server doesn't tell the new cooldown, that of the settings counts.</summary>
    public void UpdateAdChestFinishTime() => CheckTimeAvailabilityChestAd(onFail: () =>
    {
        if (TimeForLocalNotifChestAd != null || settings.Ads.Find(row => row.AdAction == AdAction.OpenChest) is not { } advert) return;

        ReplaceTimer(TimerKind.ChestAd, Game.ServerTime + advert.RefreshPeriod, askAgain: null);
        onChangeChestOffers.Fire();
    });

    void CreateChestSignals()
    {
        onChangeChestOffers = new(Lifetime);
        onChestAvailableChanged = new(Lifetime);
    }

    void WatchChests()
    {
        foreach (var keys in Keys) keys.SubscribeOnChange(Lifetime, _ => UpdateChestAvailable());
        onChangeChestOffers.Subscribe(Lifetime, UpdateChestAvailable);
        UpdateChestAvailable();
    }

    void UpdateChestAvailable()
    {
        var isAvailable = ChestRewardAmount > 0 || AddIsAvailable(AdAction.OpenChest);
        if (isAvailable == ChestAvailable) return;

        ChestAvailable = isAvailable;
        onChestAvailableChanged.Fire(isAvailable);
    }

    void CheckTimeAvailabilityChestAd(Action? onFail = null)
    {
        if (ChestOfferDescriptors.Find(offer => offer.Type == ChestType.Common) is not { } chest) return;

        rpc.Rpc.Request(new AdOfferAvailabilityTimeDeltaRequest { OfferDescriptorId = chest.Id }).Subscribe(result =>
        {
            if (result.Result is { } answer) TakeChestCooldown(answer.Delta);
            else onFail?.Invoke();
        });
    }

    void TakeChestCooldown(TimeSpan wait)
    {
        if (wait != TimeSpan.Zero)
        {
            var end = Game.ServerTime + wait;
            if (TimeForLocalNotifChestAd is { } running) running.FinishTime = end;
            else timers.AddTimer(new TimerInfo(TimerKind.ChestAd, end));
        }

        onChangeChestOffers.Fire();
    }
}
