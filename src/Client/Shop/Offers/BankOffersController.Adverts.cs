using Game.Analytics;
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

// What is paid by watching a video. While an advert cools down, a timer of its kind runs.
public sealed partial class BankOffersController
{
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly VideoClaimController videoClaims = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly ProductMovementAnalyticsController movements = null!;

    Signal<AdAction, bool> onAdvertisingOfferChanged = null!;
    Signal updateVideoForEnergy = null!;

    /// <summary>Fires for each kind whenever cooldowns have come, with whether the server allows it now.</summary>
    public ISignalSubsribe<AdAction, bool> OnAdvertisingOfferChanged => onAdvertisingOfferChanged;

    public ISignalSubsribe UpdateVideoForEnergy => updateVideoForEnergy;

    /// <summary>There is a connection, and no cooldown runs on the device.</summary>
    public bool AddIsAvailable(AdAction action) => rpc.Connected && !timers.GetTimerInfo(action.ToTimerKind()).Any();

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

        if ((action == AdAction.GetEnergy && !AddIsAvailable(action)) || !videos.AdIsAvailable(action)) return;

        videos.ShowRewardedVideo(action.ToRewardedVideoPlacement(), Lifetime, onSuccess, onFailure: () =>
        {
            Log.Write(LogType.Log, $"{nameof(BankOffersController)}->BuyAdvertisingOffer: {action} - Ad video failed");
            ShowNoAdsPopup();
        });
    }

    public void ShowNoAdsPopup() => ui.OpenNoAdsPopup();

    void CreateAdvertSignals()
    {
        onAdvertisingOfferChanged = new(Lifetime);
        updateVideoForEnergy = new(Lifetime);
    }

    void WatchAdverts()
    {
        timers.OnTimerIsOver.Subscribe(Lifetime, (action, timer) =>
        {
            if (action != TimerAction.Finished || !timer.TimerKind.IsAdCooldown()) return;

            // The wait may have been that for the next day, which brings new adverts.
            videos.UpdateAdsCounters();
            videos.UpdateAdsTime();
            if (timer.TimerKind == TimerKind.ChestAd) onChangeChestOffers.Fire();
        });
        videos.OnAdsTimeChange.Subscribe(Lifetime, CheckAvailableAds);
        CheckAvailableAds();
    }

    void CheckAvailableAds()
    {
        foreach (var action in AdActionEx.WithCooldown)
        {
            var isAvailable = videos.TemporaryAdIsAvailable(action);
            var wait = videos.GetTimeForAd(action);
            if (wait > TimeSpan.Zero) ReplaceTimer(action.ToTimerKind(), Game.ServerTime + wait, videos.UpdateAdsTime);
            else if (!isAvailable) timers.ClearAllTimers(action.ToTimerKind());

            videos.CacheVideo(action.ToRewardedVideoPlacement().ToString());
            onAdvertisingOfferChanged.Fire(action, isAvailable);
        }
    }

    void CheckTimeAvailabilityVideoForEnergy()
    {
        if (!rpc.Connected || EnergyOfferDescriptors.Find(offer => offer.Type == PaymentType.Ad) is not { } advertised) return;

        BugsnagHelper.LeaveBreadcrumb("[UserEnergy] Request");
        rpc.Rpc.Request(new AdOfferAvailabilityTimeDeltaRequest { OfferDescriptorId = advertised.Id }).Subscribe(result =>
        {
            BugsnagHelper.LeaveBreadcrumb($"[UserEnergy] IsSuccess: {result.IsSuccess}");
            if (result is not { IsSuccess: true, Result.Delta: var wait }) return;

            if (wait != TimeSpan.Zero)
            {
                BugsnagHelper.LeaveBreadcrumb($"[UserEnergy] AddTimer: {wait}");
                ReplaceTimer(TimerKind.VideoForEnergy, Game.ServerTime + wait, askAgain: null);
            }

            BugsnagHelper.LeaveBreadcrumb("[UserEnergy] Fire Event");
            updateVideoForEnergy.Fire();
            BugsnagHelper.LeaveBreadcrumb("[UserEnergy] Fire Event Done");
        });
    }
}
