using Game.Analytics;
using Game.Net;
using Game.Shop;
using Game.UI.Base.Components;
using Kalvo.Engine.Descriptions.Roulette;
using Platform;
using Settings.Game;
using Shared.Protocol.Lobby;
using Shared.Types.Enums;

namespace Game.UI.Views;

// What videos buy: the spin of an advertising wheel, and a multiple of a start wheel's prize.
public sealed partial class WheelInLocationWindow
{
    const int DefaultMultiplier = 2;

    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly ABTestConfiguration abTests = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly UIRoots uiRoots = null!;

    /// <summary>There is no cooldown; the extra part has been asked for and not refused.</summary>
    bool isDoublingAllowed, isExtraTaken;

    bool isWatching;

    public bool NetworkIsEnabled => rpcController.Connected;
    public bool ShowDoubleButton => IsAddAvailable && !abTests[AbTestOptionalUi.HideBattleAds];
    public string FortuneWheelAdVariableButtonText => string.Format(ScriptLocalization.FortuneWheelAdVariableButton, Multiplier);

    /// <summary>There is only one of an ability, however many videos are watched.</summary>
    public bool IsAddAvailable => Roulette.Type == RouletteType.Start && isDoublingAllowed && !isExtraTaken
        && hasStopped && prize.Description.Type != RouletteItemType.Ability && Roulette.GetWeight(Extra(), limits) > 0;

    int Multiplier => (int?)settings.Ads.Find(ad => ad.AdAction == AdAction.IncreaseWheelGold)?.IncreaseFactor ?? DefaultMultiplier;

    public void IncreaseWheelGoldByAd()
    {
        if (isWatching || !IsAddAvailable)
            return;

        if (!videos.HaveCachedRewardedVideo)
            ShowNoAds();
        else if (videos.AdIsAvailable(AdAction.IncreaseWheelGold))
        {
            SetWatching(true);
            videos.ShowRewardedVideo(RewardedVideoPlacement.FortuneWheelBonus, Lifetime, _ => AskForExtra(), ShowNoAds, () => SetWatching(false));
        }

        void ShowNoAds() => uiConfig.OpenNoAdsPopup(CloseSelf);
    }

    void PrepareVideos()
    {
        rpcController.OnNetworkStateChanged.Subscribe(Lifetime, _ => RaisePropertyChanged(nameof(NetworkIsEnabled)));
        videos.CacheVideo(nameof(RewardedVideoPlacement.FortuneWheelBonus));
        videos.OnAdsTimeChange.Subscribe(ContentLifetime, CheckDoubling);
        CheckDoubling();
    }

    /// <summary>The server may allow the doubling while the wheel turns, or just after it has stopped.</summary>
    void CheckDoubling()
    {
        isDoublingAllowed = videos.TemporaryAdIsAvailable(AdAction.IncreaseWheelGold);
        RebindAll();
        if (hasStopped && !isExtraTaken)
            CloseUnlessDoubling();
    }

    void SetWatching(bool watching)
    {
        isWatching = watching;
        if (HasContent)
            RebindAll();
    }

    void WatchAndSpin()
    {
        if (!NetworkIsEnabled)
        {
            errors.ShowNotificationNoNetwork();
            return;
        }

        SetWatching(true);
        rpcController.CheckConnection(ShowVideo, () => Fail(OwnServer.Explain(ScriptLocalization.no_connection_error)));

        void ShowVideo()
        {
            if (!HasContent)
                return;

            videos.ShowRewardedVideo(RewardedVideoPlacement.FortuneWheel, Lifetime, Spin, () => Fail(ScriptLocalization.Error_Title), () => SetWatching(false));
        }

        void Spin(string _)
        {
            if (!isSpinTaken)
                TakeSpin();
        }

        void Fail(string message)
        {
            errors.ShowError(message);
            SetWatching(false);
        }
    }

    /// <summary>What a video adds to the prize.</summary>
    RouletteItemDescription Extra()
    {
        var extra = prize.Description.Clone();
        extra.Count *= Multiplier - 1;
        return extra;
    }

    void AskForExtra()
    {
        isExtraTaken = true;
        SetWatching(false);
        rpcController.Rpc.Request(new AdApplyRequest { AdAction = AdAction.IncreaseWheelGold }, flags: RequestFlags.Paid).Subscribe(answer =>
        {
            uiRoots.EventSystem.enabled = true;
            Log.Write(LogType.Log, $"WheelInLocationWindow.OnSuccess: {answer.IsSuccess}");
            OnExtraAnswered(answer.IsSuccess);
        });
    }

    void OnExtraAnswered(bool isGranted)
    {
        if (isGranted && !session.IsNewGame)
            session.SubmitAndDepositWheel(new(Extra(), Roulette.Type, adDouble: true));
        if (!HasContent)
            return;

        isExtraTaken = isGranted;
        RebindAll();
        if (isGranted)
            rewardText.UpdateRewardCount(prize.Description.Count * Multiplier);
        CloseUnlessDoubling();
    }
}
