using Game.Net;
using Platform;
using Shared.Protocol.Lobby;
using Shared.Types.Enums;

namespace Game.Shop;

public enum AdStatus { End = 0, Begin = 1, Fail = 2 }

/// <summary>The one way to a rewarded video. It also keeps what the server allows: how many adverts of each kind are left, and from when.</summary>
public sealed class RewardedVideoController : Controller
{
    /// <summary>Stands for all placements.</summary>
    public const string AnyPlacement = "rewardedVideo";

    /// <summary>Seconds that a provider has to bring its video on the screen.</summary>
    const float PreloaderTimeout = 5;

    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly AdsPreloaderController preloader = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly AudioController audio = null!;
    [Inject] readonly IInjector injector = null!;

    readonly IRewardedVideoProvider[] providers = [new IronSourceVideoProvider(), new FennariVideoProvider()];
    Dictionary<AdAction, int> counts = [];
    Dictionary<AdAction, TimeSpan>? cooldowns;
    Signal<AnalyticsData> onAdAnalytics = null!;
    Signal onAdsTimeChange = null!;
    Lifetime.Definition? lastShow;
    Question? asked;

    /// <param name="Status">An <see cref="AdStatus"/>.</param>
    public sealed record AnalyticsData(string ProviderName, int Status, RewardedVideoPlacement Placement);

    sealed record Caller(Action<string>? Success, Action? Failure, Action? Reset, Action? Hide);

    /// <summary>A video that is wanted, while the server is being asked for a sign of life.</summary>
    sealed record Question(RewardedVideoPlacement Placement, Lifetime Lifetime, Caller Caller);

    /// <summary>Fires when new cooldowns have come.</summary>
    public ISignalSubsribe OnAdsTimeChange => onAdsTimeChange;

    public ISignalSubsribe<AnalyticsData> OnAdAnalytics => onAdAnalytics;

    public bool HaveCachedRewardedVideo => ReadyFor(AnyPlacement) != null;

    public bool IsRewardedVideoCached(RewardedVideoPlacement placement) => ReadyFor(placement.ToString()) != null;

    /// <summary>The day's adverts of this kind are not used up.</summary>
    public bool AdIsAvailable(AdAction action) => counts.GetValueOrDefault(action) > 0;

    /// <summary>False while the server is being asked for the cooldowns.</summary>
    public bool CooldownsAreKnown => cooldowns != null;

    /// <summary>The server has said that there is no cooldown. A decision that is made only once must wait for <see cref="CooldownsAreKnown"/>.</summary>
    public bool TemporaryAdIsAvailable(AdAction action) => cooldowns?.TryGetValue(action, out var wait) == true && wait == TimeSpan.Zero;

    /// <summary>The cooldown as it was when the server was asked; zero while that is unknown.</summary>
    public TimeSpan GetTimeForAd(AdAction action) => cooldowns?.GetValueOrDefault(action) ?? TimeSpan.Zero;

    public void CacheVideo(string placementId)
    {
        foreach (var provider in providers)
            provider.CacheVideo(placementId);
    }

    public void UpdateAdsCounters()
    {
        if (!rpc.Connected)
            return;

        // Until the server has answered, no button for a video does anything.
        rpc.RequestState(new AdCountAvailabilityRequest(), UpdateAdsCounters).OnSuccess(answer =>
        {
            counts = answer.AvailableCount ?? [];
            foreach (var (action, count) in counts)
                Log.Write(LogType.Log, $"RewardedVideoController.UpdateAdsCounters: {action} = {count}");
        });
    }

    public void UpdateAdsTime()
    {
        cooldowns = null;
        rpc.RequestState(new AdTimeAvailabilityRequest(), UpdateAdsTime).OnSuccess(answer =>
        {
            cooldowns = answer.AvailableAfterDelay ?? [];
            onAdsTimeChange.Fire();
        });
    }

    /// <summary>Shows a video if the server can be reached. After the lifetime, or once another video is asked for, nothing is called any more.</summary>
    /// <param name="onSuccess">The video was watched and has closed; the text is always empty.</param>
    /// <param name="onFailure">There is no video, or it did not load.</param>
    /// <param name="onReset">Unlock the button here. It may come several times: when the video appears, and however the attempt ends.</param>
    /// <param name="onHide">The video closed without a reward. Some services send it late, and then <paramref name="onSuccess"/> still follows.</param>
    public void ShowRewardedVideo(
        RewardedVideoPlacement placement, Lifetime lifetime, Action<string>? onSuccess, Action? onFailure = null, Action? onReset = null, Action? onHide = null)
    {
        // Of several taps only the last one counts: otherwise each tap would show a video of its own when the server answers.
        if (asked is { Lifetime.IsTerminated: false })
            asked.Caller.Reset?.Invoke();
        asked = new Question(placement, lifetime, new Caller(onSuccess, onFailure, onReset, onHide));
        rpc.CheckConnection(() => Answer(isReachable: true), () => Answer(isReachable: false));
    }

    protected override void OnPreinitialize()
    {
        onAdAnalytics = new(Lifetime);
        onAdsTimeChange = new(Lifetime);
        foreach (var provider in providers)
        {
            injector.Inject(provider);
            provider.Init(Lifetime);
        }
    }

    protected override void OnInitialize()
    {
        Refresh(AnyPlacement);
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, _ =>
        {
            if (rpc.Connected)
                Refresh(AnyPlacement);
        });
    }

    IRewardedVideoProvider? ReadyFor(string placementId) =>
        providers.Where(provider => provider.IsEnable && provider.IsReadyVideo(placementId)).MinBy(provider => provider.Priority);

    void Refresh(string placementId)
    {
        CacheVideo(placementId);
        UpdateAdsCounters();
        UpdateAdsTime();
    }

    void Answer(bool isReachable)
    {
        var answered = asked;
        asked = null;
        if (answered is not { Lifetime.IsTerminated: false })
            return;

        if (isReachable)
            Begin(answered.Placement, answered.Lifetime, answered.Caller);
        else
            answered.Caller.Reset?.Invoke();
    }

    void Begin(RewardedVideoPlacement placement, Lifetime lifetime, Caller caller)
    {
        lastShow?.Terminate();
        if (ReadyFor(placement.ToString()) is { } provider)
        {
            lastShow = lifetime.DefineNested();
            Show(provider, placement, lastShow, caller);
            return;
        }

        caller.Failure?.Invoke();
        caller.Reset?.Invoke();
    }

    /// <param name="show">Lasts as long as a reward can come, which is longer than the video plays.</param>
    void Show(IRewardedVideoProvider provider, RewardedVideoPlacement placement, Lifetime.Definition show, Caller caller)
    {
        var playing = show.Lifetime.DefineNested();
        var isRewarded = false;
        Report(AdStatus.Begin);

        provider.OnVideoReceiveReward.Subscribe(show.Lifetime, _ =>
        {
            isRewarded = true;
            if (playing.IsTerminated)
                Succeed();
        });
        provider.OnVideoHide.Subscribe(playing.Lifetime, () =>
        {
            if (isRewarded)
                Succeed();
            else
                CloseEarly();
        });
        provider.OnLoadFail.Subscribe(playing.Lifetime, Fail);
        provider.OnVideoShow.Subscribe(playing.Lifetime, EndWaiting);
        events.OnPause.Subscribe(playing.Lifetime, paused =>
        {
            if (!paused)
                EndWaiting();
        });

        playing.Lifetime.AddBracket(() => preloader.ShowPreloader(PreloaderTimeout, TimeOut), preloader.HidePreloader);
        if (audio.Music.Current)
            playing.Lifetime.AddBracket(audio.StopPlayBackgrounMusic, audio.ContinuePlayBackgrounMusic);
        provider.ShowVideo(placement);

        void Report(AdStatus status) => onAdAnalytics.Fire(new(provider.Name, (int)status, placement));

        void EndWaiting()
        {
            caller.Reset?.Invoke();
            preloader.HidePreloader();
        }

        void TimeOut()
        {
            show.Terminate();
            caller.Reset?.Invoke();
        }

        void CloseEarly()
        {
            playing.Terminate();
            caller.Hide?.Invoke();
            Report(AdStatus.Fail);
        }

        void Fail()
        {
            show.Terminate();
            caller.Failure?.Invoke();
            caller.Reset?.Invoke();
            Report(AdStatus.Fail);
        }

        // What the caller sends for the reward goes out first, so that the new counts include it.
        void Succeed()
        {
            Report(AdStatus.End);
            show.Terminate();
            caller.Reset?.Invoke();
            caller.Success?.Invoke("");
            Refresh(placement.ToString());
        }
    }
}
