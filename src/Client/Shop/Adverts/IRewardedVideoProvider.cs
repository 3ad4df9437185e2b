using Platform;

namespace Game.Shop;

/// <summary>An outside service that shows rewarded videos.</summary>
public interface IRewardedVideoProvider
{
    string Name { get; }

    /// <summary>Among the services that have a video, the one with the lowest number shows it.</summary>
    int Priority { get; }

    bool IsEnable { get; }

    /// <summary>Fires with the reward's id, before or after <see cref="OnVideoHide"/>.</summary>
    ISignalSubsribe<string> OnVideoReceiveReward { get; }

    ISignalSubsribe OnLoadFail { get; }
    ISignalSubsribe OnVideoShow { get; }
    ISignalSubsribe OnVideoHide { get; }

    /// <summary>Starts the service; its signals last as long as the lifetime.</summary>
    void Init(Lifetime lifetime);

    void CacheVideo(string placementId);
    void ShowVideo(RewardedVideoPlacement placement);
    bool IsReadyVideo(string placementId);
}

/// <summary>The signals of a provider; each is written to the log as it fires.</summary>
public abstract class RewardedVideoProvider : IRewardedVideoProvider
{
    Signal<string> onReward = null!;
    Signal onLoadFail = null!, onShow = null!, onHide = null!;

    public abstract string Name { get; }
    public abstract int Priority { get; }
    public bool IsEnable => true;
    public ISignalSubsribe<string> OnVideoReceiveReward => onReward;
    public ISignalSubsribe OnLoadFail => onLoadFail;
    public ISignalSubsribe OnVideoShow => onShow;
    public ISignalSubsribe OnVideoHide => onHide;

    public void Init(Lifetime lifetime)
    {
        onReward = new(lifetime);
        onLoadFail = new(lifetime);
        onShow = new(lifetime);
        onHide = new(lifetime);
        Start(lifetime);
    }

    public abstract void CacheVideo(string placementId);
    public abstract void ShowVideo(RewardedVideoPlacement placement);
    public abstract bool IsReadyVideo(string placementId);

    protected abstract void Start(Lifetime lifetime);

    protected void Note(string text) => Log.Write(LogType.Log, $"{GetType().Name}: {text}");

    protected void Rewarded(string rewardId)
    {
        Note($"VideoReceiveReward: {rewardId}");
        onReward.Fire(rewardId);
    }

    protected void Failed(string details) => Report(onLoadFail, $"VideoDidFailToLoad: {details}");
    protected void Shown(string placement) => Report(onShow, $"VideoWindowWillDisplay: {placement}");
    protected void Hidden(string placement) => Report(onHide, $"VideoWindowDidClose: {placement}");

    void Report(Signal signal, string text)
    {
        Note(text);
        signal.Fire();
    }
}
