using Game.Analytics;
using Game.Controllers.States;
using Game.Net;
using Game.Sessions;
using Game.UI;
using Platform;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Shop;

/// <summary>
/// The bank, as its views and all other features see it. This file has the offers that the settings list, and what is paid by a key or by watching
/// a video; the other has the special offer.
/// </summary>
public sealed partial class BankOffersController : Controller, IControllersCollection
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UIConfig ui = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly LateGoodsController lateGoods = null!;
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly VideoClaimController videoClaims = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly ProductMovementAnalyticsController movements = null!;
    [Inject] readonly ItemDataToItemDtoConverter items = null!;

    readonly BankCatalogue catalogue = new();
    readonly BankCooldowns cooldowns = new();
    readonly BankRewardWindows windows = new();

    Signal<bool> onChestAvailableChanged = null!;

    public List<MarketOfferDescriptor> MarketOfferDescriptors => catalogue.Market;
    public List<RegularOfferDescriptor> RegularOfferDescriptors => catalogue.Regular;
    public List<ChestOfferDescriptor> ChestOfferDescriptors => catalogue.Chests;
    public List<EnergyOfferDescriptor> EnergyOfferDescriptors => catalogue.Energy;

    /// <inheritdoc cref="BankCooldowns.OnAdvertChanged"/>
    public ISignalSubsribe<AdAction, bool> OnAdvertisingOfferChanged => cooldowns.OnAdvertChanged;

    /// <inheritdoc cref="BankCooldowns.OnChestChanged"/>
    public ISignalSubsribe OnChangeChestOffers => cooldowns.OnChestChanged;

    public ISignalSubsribe UpdateVideoForEnergy => cooldowns.OnEnergyChanged;
    public ISignalSubsribe<bool> OnChestAvailableChanged => onChestAvailableChanged;

    /// <summary>A chest can be opened for nothing: with a key, or for a video.</summary>
    public bool ChestAvailable { get; private set; }

    public IEnumerable<PersistenceValueSubscriber<int>> Keys => user.Keys;

    /// <summary>All keys together.</summary>
    public int ChestRewardAmount => Keys.Sum(keys => keys.Current);

    /// <inheritdoc cref="BankCooldowns.ChestTimer"/>
    public TimerInfo? TimeForLocalNotifChestAd => cooldowns.ChestTimer;

    public string? TimeLeftChestAdString => timers.GetTimerValueInString(TypeFormatTime.Hours, TimerKind.ChestAd, shortFormat: true);

    public IEnumerable<Binding> Bindings() => [new Binding(catalogue), new Binding(cooldowns), new Binding(windows)];

    public double PriceInDollarRegularOffer(RegularOfferDescriptor offer) => purchases.GetPriceInDollar(offer.ProductDescriptorId);

    /// <inheritdoc cref="BankCatalogue.GetLoot"/>
    public LootDescriptor[]? GetLoot(int bundleGroup) => catalogue.GetLoot(bundleGroup);

    /// <inheritdoc cref="BankCatalogue.GetPremiumAvatars"/>
    public List<AvatarInfo> GetPremiumAvatars(bool withDiscount) => catalogue.GetPremiumAvatars(withDiscount);

    /// <inheritdoc cref="BankCatalogue.GetDearestChest"/>
    public ChestOfferDescriptor? GetDearestChestOffer(ChestType type) => catalogue.GetDearestChest(type);

    /// <inheritdoc cref="BankCatalogue.GetChestAfter"/>
    public ChestOfferDescriptor? GetOfferWhenReopeningChest(int index, ChestType type) => catalogue.GetChestAfter(index, type);

    /// <inheritdoc cref="BankCooldowns.IsOver"/>
    public bool AddIsAvailable(AdAction action) => cooldowns.IsOver(action);

    /// <inheritdoc cref="BankCooldowns.RestartChest"/>
    public void UpdateAdChestFinishTime() => cooldowns.RestartChest();

    public void ShowNoAdsPopup() => ui.OpenNoAdsPopup();

    public List<EquipmentData> GetRewardForOpenChest(InventoryDeltaDto delta) => items.ConvertEquipment(delta.Created);

    /// <summary>A player who has gone into a battle before the answer came sees the prizes later, in the lobby.</summary>
    public void ShowChestPrizes(InventoryDeltaDto delta, ChestOfferDescriptor offer, bool isOpeningWithKey, bool isQuestChest = false)
    {
        if (stateManager.State.Is(GameState.Menu))
        {
            windows.ShowChestPrizes(GetRewardForOpenChest(delta), offer, isOpeningWithKey, isQuestChest);
            return;
        }

        windows.AllowTouches();
        lateGoods.Add(new() { Created = delta.Created });
    }

    /// <summary>Buys a chest for a key or for crystals and shows it.</summary>
    /// <param name="shown">Differs from the bought one in the tutorial.</param>
    public void OpenChest(ChestOfferDescriptor bought, ChestOfferDescriptor shown, bool isOpeningWithKey)
    {
        if (windows.StopTouches())
            BuyChestOffer(bought, delta => ShowChestPrizes(delta, shown, isOpeningWithKey), windows.OpenChestFail);
    }

    /// <summary>Shows a video, and the chest that it pays for.</summary>
    public void OpenChestForAdd(ChestOfferDescriptor offer) =>
        OpenChestForAdd(offer, delta => ShowChestPrizes(delta, offer, isOpeningWithKey: false), windows.OpenChestFail, ShowNoAdsPopup);

    public void BuyChestOffer(ChestOfferDescriptor offer, Action<InventoryDeltaDto>? onSuccess, Action<ErrorCode>? onFail = null) =>
        purchases.BuyChestOffer(offer.Id, onSuccess, onFail);

    /// <summary>Nothing is called when the day's adverts are used up, or when the player closes the video early.</summary>
    /// <param name="onNoVideo">There is none, or it did not load.</param>
    public void OpenChestForAdd(ChestOfferDescriptor offer, Action<InventoryDeltaDto>? onSuccess, Action<ErrorCode>? onFail, Action? onNoVideo)
    {
        if (!videos.AdIsAvailable(AdAction.OpenChest))
            return;

        if (!videos.HaveCachedRewardedVideo)
            onNoVideo?.Invoke();
        else
            videos.ShowRewardedVideo(
                RewardedVideoPlacement.OpenChest, Lifetime, _ => purchases.BuyChestOffer(offer.Id, onSuccess, onFail, isWatched: true), onNoVideo);
    }

    /// <summary>Shows the video and takes the offer's goods for it.</summary>
    public void BuyAdvertisingOffer(AdAction action, OfferDescriptor offer, Action<InventoryDeltaDto>? onSuccess) => BuyAdvertisingOffer(action, _ =>
    {
        if (action is AdAction.GetGold or AdAction.GetCrystals)
            videoClaims.Request(new MarketOfferPurchaseRequest { OfferDescriptorId = offer.Id }).OnSuccess(TakeAnswer);
        else if (action == AdAction.GetEnergy)
            videoClaims.Request(new EnergyOfferPurchaseRequest { OfferDescriptorId = offer.Id }).OnSuccess(TakeAnswer);
        else if (action == AdAction.OpenChest)
            purchases.BuyChestOffer(offer.Id, Take, isWatched: true);

        void TakeAnswer(InventoryUpdatedResponse answer) => Take(answer.InventoryDelta ?? new());

        void Take(InventoryDeltaDto delta)
        {
            onSuccess?.Invoke(delta);
            movements.OnAdApply(delta, ReceiveTriggerSourceId.ads_shop, session.GetSessionDataForAnalytic);
            rpc.Rpc.Request(new AdApplyRequest { AdAction = action });
        }
    });

    /// <summary>Only shows the video; the caller asks for the reward.</summary>
    public void BuyAdvertisingOffer(AdAction action, Action<string> onSuccess)
    {
        if (!videos.HaveCachedRewardedVideo)
        {
            ShowNoAdsPopup();
            return;
        }

        if ((action == AdAction.GetEnergy && !AddIsAvailable(action)) || !videos.AdIsAvailable(action))
            return;

        videos.ShowRewardedVideo(action.ToRewardedVideoPlacement(), Lifetime, onSuccess, onFailure: () =>
        {
            Log.Write(LogType.Log, $"{nameof(BankOffersController)}->BuyAdvertisingOffer: {action} - Ad video failed");
            ShowNoAdsPopup();
        });
    }

    protected override void OnPreinitialize()
    {
        onChestAvailableChanged = new(Lifetime);
        CreateSpecialOfferSignals();
    }

    protected override void OnInitialize()
    {
        AskServer();
        WatchChests();
        OnStageChanged.Subscribe(Lifetime, RequestSpecialOffer);

        // The late goods may be those of a lot, which is then sold.
        lateGoods.OnArrived.Subscribe(Lifetime, CheckSpecialOffer);
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, state =>
        {
            if (state == NetworkState.Ok)
                AskServer();
        });
        events.OnPause.Subscribe(Lifetime, paused =>
        {
            if (paused)
                cooldowns.OnEnergyChanged.Fire();
            else
                AskServer();
        });
    }

    void AskServer()
    {
        CheckSpecialOffer();
        cooldowns.AskForEnergy();
        cooldowns.AskForChest();
    }

    void WatchChests()
    {
        foreach (var keys in Keys)
            keys.SubscribeOnChange(Lifetime, _ => UpdateChestAvailable());
        OnChangeChestOffers.Subscribe(Lifetime, UpdateChestAvailable);
        UpdateChestAvailable();
    }

    void UpdateChestAvailable()
    {
        var isAvailable = ChestRewardAmount > 0 || AddIsAvailable(AdAction.OpenChest);
        if (isAvailable == ChestAvailable)
            return;

        ChestAvailable = isAvailable;
        onChestAvailableChanged.Fire(isAvailable);
    }
}
