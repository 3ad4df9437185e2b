namespace Platform;

public enum AdvertOutcome
{
    /// <summary>The reward comes, then the video is hidden.</summary>
    Rewards,

    /// <summary>The other way round, as some real services have it.</summary>
    RewardsLate,

    FailsToLoad,
    NeverAnswers,
    NoneReady,
}

/// <summary>A service that shows rewarded videos, by the names of the places that they are shown for.</summary>
public sealed class Adverts(string name)
{
    readonly HashSet<string> ready = [];

    /// <summary>How all services behave from now on; set it to try the game with a bad one.</summary>
    public static AdvertOutcome Outcome { get; set; }

    public string Name { get; } = name;

    /// <summary>The events of adverts, each with the place that asked for one.</summary>
    public event Action<string>? Cached, LoadFailed, Shown, Rewarded, Hidden;

    /// <param name="applicationKey">The stand-in takes any, and never notes it.</param>
    public void Start(string applicationKey) => Services.Note(Name, applicationKey == "" ? "start without a key" : "start");

    public void SetPaused(bool paused) => Services.Note(Name, paused ? "pause" : "resume");

    /// <summary>Loads a video ahead.</summary>
    public void Cache(string place)
    {
        Services.Note(Name, $"cache {place}");
        FrameLoop.Post(() =>
        {
            ready.Add(place);
            Guard.Raise(Cached, place);
        });
    }

    public bool IsReady(string place) => Outcome != AdvertOutcome.NoneReady && ready.Contains(place);

    public void Show(string place)
    {
        Services.Note(Name, $"show {place}");
        ready.Remove(place);
        FrameLoop.Post(Outcome switch
        {
            AdvertOutcome.Rewards => () => Play(place, () => End(place, Rewarded, Hidden)),
            AdvertOutcome.RewardsLate => () => Play(place, () => End(place, Hidden, Rewarded)),
            AdvertOutcome.NeverAnswers => () => Services.Note(Name, "no answer"),
            _ => () => End(place, LoadFailed),
        });
    }

    void Play(string place, Action watched)
    {
        AdvertVideo.Play(Name, watched, closedEarly: () => End(place, Hidden));
        Guard.Raise(Shown, place);
    }

    /// <summary>One event in each frame.</summary>
    static void End(string place, params Action<string>?[] events)
    {
        Guard.Raise(events[0], place);
        if (events.Length > 1)
            FrameLoop.Post(() => End(place, events[1..]));
    }

    /// <summary>Answers for a native library whose bridge calls methods and hears messages, each with the place as text.</summary>
    /// <param name="listener">The scene object that hears the messages.</param>
    public void StandInFor(string nativeClass, string listener)
    {
        void Pass(string message, string text) => NativeClass.Report(listener, message, text);
        Cached += place => Pass("videoDidCacheEvent", place);
        LoadFailed += place => Pass("videoDidFailToLoadEvent", place + "\n1");
        Shown += place =>
        {
            Pass("videoWindowWillDisplayEvent", place);
            Pass("videoWindowDidDisplayEvent", place);
        };
        Rewarded += place => Pass("videoReceiveRewardEvent", place);
        Hidden += place =>
        {
            Pass("videoWindowWillCloseEvent", place);
            Pass("videoWindowDidCloseEvent", place);
        };
        NativeClass.StandIn(nativeClass, (method, arguments) =>
        {
            var place = arguments.FirstOrDefault() as string ?? "";
            if (method == "isReadyVideo")
                return IsReady(place);
            if (method == "cacheVideo")
                Cache(place);
            if (method == "showVideo")
                Show(place);
            if (method == "requestMotivatedRewards")
                Pass("receiveMotivatedRewardsEvent", "");
            return null;
        });
    }
}
