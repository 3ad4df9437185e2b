namespace Platform;

/// <summary>A service that shows rewarded videos, by the names of the places that they are shown for.</summary>
public sealed class Adverts(string name)
{
    readonly HashSet<string> ready = [];

    public string Name { get; } = name;

    /// <summary>Each with the place.</summary>
    public event Action<string>? Cached, LoadFailed, Shown, Rewarded, Hidden;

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

    public bool IsReady(string place) => ready.Contains(place);

    /// <summary>Real services differ in whether the reward comes before or after the video is hidden; both can be tried.</summary>
    public void Show(string place)
    {
        ready.Remove(place);
        Services.Ask(Name, $"A video for {place}",
            ("Show", () => Play(place, () => End(place, Rewarded, Hidden))),
            ("Show, reward comes late", () => Play(place, () => End(place, Hidden, Rewarded))),
            ("Does not load", () => End(place, LoadFailed)));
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
        if (events.Length > 1) FrameLoop.Post(() => End(place, events[1..]));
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
            if (method == "isReadyVideo") return IsReady(place);
            if (method == "cacheVideo") Cache(place);
            if (method == "showVideo") Show(place);
            if (method == "requestMotivatedRewards") Pass("receiveMotivatedRewardsEvent", "");
            return null;
        });
    }
}
