using Game.Analytics;
using Game.Net;
using Game.Shop;
using Game.UI.Base.Components;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

// An upgrade is paid with gold, with gold made up by crystals, or by watching a video.
public sealed partial class EquipmentInfoItem
{
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserGoldController gold = null!;
    [Inject] readonly GoldExchange exchange = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly ToastController toasts = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UIRoots uiRoots = null!;
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly BankOffersController offers = null!;
    [Inject] readonly AnalyticsKeyValueProxyController analytics = null!;
    [Inject] readonly TimerController timers = null!;

    EquipmentDescriptor? descriptor;
    bool isUpgrading;

    public bool IsMaxLevel => EquipmentData?.Level >= descriptor?.MaxLevel;
    public bool HasUpgrade => Upgrade != null && !IsMaxLevel;
    public bool EnoughGold => gold.Gold.Current >= Upgrade?.GoldCost;
    public Price RefineCost => Price.Gold(Upgrade?.GoldCost ?? 0, gold.Gold.Current);
    public bool NetworkIsEnabled => rpc.Connected;
    public bool CanUpgradeByAd => HasUpgrade && offers.AddIsAvailable(AdAction.UpgradeEquipmentItem);

    public string UpgradeTimerText =>
        rpc.Connected ? timers.GetTimerValueInString(TypeFormatTime.Hours, TimerKind.UpgradeEquipmentByAd, shortFormat: true) ?? ""
            : ScriptLocalization.Get_Name;

    string VideoText => CanUpgradeByAd ? ScriptLocalization.Button_Free : UpgradeTimerText;

    /// <summary>The step from the item's level to the next.</summary>
    UpgradeDescriptor? Upgrade =>
        settings.Upgrades.Find(step => step.Level == LevelInt && step.EquipmentRarity == descriptor?.Rarity && step.EquipmentType == descriptor.Type);

    public void RefineItem()
    {
        if (isUpgrading || EquipmentData is not { } item)
            return;

        if (!rpc.Connected)
            errors.ShowNotificationNoNetwork();
        else if (!HasUpgrade)
            toasts.Show(ScriptLocalization.MaxItemLevelReached);
        else if (EnoughGold)
            UpgradeItemRequest(item, isAd: false, exchangeCrystals: false);
        else
            exchange.Offer(Upgrade!.GoldCost, () => UpgradeItemRequest(item, isAd: false, exchangeCrystals: true), BankDataOf(item));
    }

    public void RefineByAd()
    {
        if (isUpgrading || EquipmentData is not { } item)
            return;

        if (IsMaxLevel)
            toasts.Show(ScriptLocalization.MaxItemLevelReached);
        else if (!CanUpgradeByAd)
            toasts.Show($"{ScriptLocalization.time_left} {UpgradeTimerText}");
        else if (!videos.HaveCachedRewardedVideo)
            offers.ShowNoAdsPopup();
        else if (videos.AdIsAvailable(AdAction.UpgradeEquipmentItem))
            ShowVideo(item);
    }

    protected override void OnLifetimeInitialized()
    {
        base.OnLifetimeInitialized();
        rpc.OnNetworkStateChanged.Subscribe(Lifetime!, _ => RebindAll());
        gold.Gold.SubscribeOnChange(Lifetime!, _ => RebindAll());
        offers.OnAdvertisingOfferChanged.Subscribe(Lifetime!, (_, _) => RaisePropertyChanged(nameof(CanUpgradeByAd)));
        equipment.OnEquipmentUpgrade.Subscribe(Lifetime!, upgraded =>
        {
            if (upgraded.ObjectId != EquipmentData?.ObjectId)
                return;

            ReadStats(upgraded);
            SetData(upgraded);
            if (!ActiveAndEnabled)
                return;

            PlayScale();
            mainStat.PopUp();
            UiSound.Play(AudioId.ItemUpgrade);
        });
    }

    BankWindowData BankDataOf(EquipmentData item) =>
        new()
        {
            placementId = BankOpenPlacementIds.UpgradeEquipment,
            triggerId = $"{Rarity}_{item.Type}_{equipment.GetEquipmentSubTypeStr(item)}_{item.Level}",
        };

    void ShowVideo(EquipmentData item)
    {
        analytics.SaveValue(nameof(RewardedVideoPlacement.UpgradeEquipment), $"{descriptor?.Type}_{equipment.GetEquipmentSubTypeStr(item)}_{item.Level}");
        videos.ShowRewardedVideo(RewardedVideoPlacement.UpgradeEquipment, Lifetime!, _ =>
        {
            UpgradeItemRequest(item, isAd: true, exchangeCrystals: false);
            uiRoots.EventSystem.enabled = true;
        }, () => offers.ShowNoAdsPopup(), onHide: () => offers.ShowNoAdsPopup());
    }

    void UpgradeItemRequest(EquipmentData item, bool isAd, bool exchangeCrystals)
    {
        if (isUpgrading)
            return;

        isUpgrading = true;
        equipment.UpgradeEquipment(item, isAd, exchangeCrystals).Subscribe(_ => isUpgrading = false);
    }
}
