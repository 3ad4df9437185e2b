using System.Text;
using Platform;

namespace Game.Core;

/// <summary>
/// Times the steps of the start-up against one clock that begins with the splash screen. Steps may start and stop on any thread;
/// events and log lines arrive on the main thread. Each step can start once in a session.
/// </summary>
public static class TimeTracker
{
    static readonly Signal<TrackerEvent> onEvent = new(Lifetime.Define(Lifetime.Eternal, "TimeTracker").Lifetime);
    static readonly Lock gate = new();
    static readonly Dictionary<string, Step> steps = [];
    static readonly List<Data> results = new(64);

    static SynchronizationContext? mainContext;
    static Thread? mainThread;
    static int sessionStart;

    public enum DataType { StopWatch = 0, Track = 1, Fail = 2 }
    public enum EventType { Start = 0, Stop = 1, Track = 2, Fail = 3 }

    public enum TrackId
    {
        Init = 0,
        SplashScreen = 1,
        LoadGameScene = 2,
        GameControllerInitialzer = 3,
        ReadBundleDescription = 4,
        ReadCachedGameSettings = 5,
        ParseBundleDescriptions = 6,
        InitDescriptionsProvider = 7,
        MainMenuOpened = 8,
        ShowPrivacyPolicy = 9,
        LoadingBundles = 10,
        GetProfileRequest = 11,
        LoadGameSettingsRequest = 12,
        LoadBundleDescriptionRequest = 13,
        LoadMetaData = 14,
        LoadPresets = 15,
        SendRequest = 16,
        ChooseServerPopUp = 17,
        ApplyDescriptions = 18,
    }

    /// <summary>What was measured; all times are milliseconds of the session.</summary>
    public readonly record struct Data(DataType Type, string Id, long StartTime, long EndTime, long Duration);

    public readonly record struct TrackerEvent(EventType Type, string Id, Data Data);

    /// <summary>Whether each step is logged as it happens.</summary>
    public static bool PrintImmediately { get; set; } = true;

    public static bool IsSessionStarted { get; private set; }
    public static long ElapsedMilliseconds => unchecked(Clock.Ticks - sessionStart);

    /// <summary>Forgets all steps and begins at zero. To be called on the main thread.</summary>
    public static void StartSession()
    {
        mainContext = SynchronizationContext.Current;
        mainThread = Thread.CurrentThread;
        IsSessionStarted = true;
        lock (gate)
        {
            steps.Clear();
            results.Clear();
            sessionStart = Clock.Ticks;
        }
    }

    public static void StopSession() => IsSessionStarted = false;

    public static void Start(TrackId id) => Start(id.ToString());
    public static void Stop(TrackId id) => Stop(id.ToString());
    public static void Fail(TrackId id) => Fail(id.ToString());
    public static void Track(TrackId id, long milliseconds = 0) => Track(id.ToString(), milliseconds);

    public static void Start(string id)
    {
        var now = ElapsedMilliseconds;
        bool isNew;
        lock (gate)
            isNew = steps.TryAdd(id, new Step(now));
        if (!isNew)
        {
            Log.Write(LogType.Warning, $"Track id: {id} was created");
            return;
        }

        PrintInternal($"Track:{id}, startAt:{now}");
        FireEvent(new(EventType.Start, id, new(DataType.StopWatch, id, now, 0, 0)));
    }

    public static void Stop(string id) => End(id, DataType.StopWatch, EventType.Stop, "Track");
    public static void Fail(string id) => End(id, DataType.Fail, EventType.Fail, "Fail");

    /// <summary>Records a point in time, with a duration that was measured elsewhere.</summary>
    public static void Track(string id, long milliseconds)
    {
        var data = new Data(DataType.Track, id, ElapsedMilliseconds, 0, milliseconds);
        lock (gate)
            results.Add(data);
        FireEvent(new(EventType.Track, id, data));
        PrintInternal($"Track:{id}, at:{data.StartTime}, duration:{milliseconds}");
    }

    public static void SubscribeOnEvent(Lifetime lifetime, Action<TrackerEvent> listener) => onEvent.Subscribe(lifetime, listener);

    /// <summary>Writes the summary to the log and to a file that always holds the latest one.</summary>
    public static void Print()
    {
        Log.Write(LogType.Log, Message(true));
        LogsToFile(Message(false));
    }

    /// <summary>All results in the order in which the steps started.</summary>
    public static string Message(bool rich)
    {
        List<Data> sorted;
        lock (gate)
            sorted = [.. results.OrderBy(data => data.StartTime)];

        var text = new StringBuilder();
        foreach (var data in sorted)
            text.AppendLine(rich ? Rich(data) : Plain(data));
        return text.ToString();
    }

    static void End(string id, DataType dataType, EventType eventType, string word)
    {
        Data data = default;
        lock (gate)
        {
            if (steps.TryGetValue(id, out var step))
            {
                var now = ElapsedMilliseconds;
                var duration = step.Duration ??= now - step.StartedAt;
                data = new Data(dataType, id, now - duration, now, duration);
                results.Add(data);
            }
        }

        if (data.Id == null)
        {
            Log.Write(LogType.Warning, $"Track id:{id} not started");
            return;
        }

        FireEvent(new(eventType, id, data));
        PrintInternal($"{word}:{id}, stopAt:{data.EndTime}, duration:{data.Duration}");
    }

    static string Plain(Data data) => data.Type switch
    {
        DataType.Track when data.Duration < 1 => $"TrackAt:{data.Id}, at:{Seconds(data.StartTime)}",
        DataType.Track => $"TrackAt:{data.Id}, at:{Seconds(data.StartTime)}, duration:{Seconds(data.Duration)}",
        _ => $"{(data.Type == DataType.Fail ? "Fail" : "Track")}:{data.Id}, "
            + $"start:{Seconds(data.StartTime)}, end:{Seconds(data.EndTime)}, duration:{Seconds(data.Duration)}",
    };

    static string Rich(Data data)
    {
        const string duration = "#d8e6ff";
        return data.Type switch
        {
            DataType.Track => $"<color=#96ebaf>TrackAt: {data.Id}</color>\n" + Part("orange", "at", data.StartTime) + " "
                + (data.Duration < 1 ? "" : Part(duration, "duration", data.Duration)),
            DataType.Fail => $"<color=red>Fail:</color> {data.Id}</color>\n" + StartAndEnd() + Part(duration, "duration", data.Duration),
            _ => $"<color=#d8e6ff>TrackId: {data.Id}</color>\n" + StartAndEnd() + Part("#a8e6ff", "duration", data.Duration),
        };

        string StartAndEnd() => Part("green", "start", data.StartTime) + " " + Part("orange", "end", data.EndTime) + " ";
        static string Part(string colour, string word, long time) => $"\t<color={colour}>{word}:</color> <color=yellow>{Seconds(time)}</color>";
    }

    static string Seconds(long milliseconds) => Math.Round(milliseconds / 1000d, 3).ToString();

    static void LogsToFile(string data)
    {
        var file = Folders.Persistent + "/Logs/TimeTrackerLogs.txt";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, data);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(LogType.Warning, $"TimeTracker: {file} was not written: {e.Message}");
        }
    }

    static void FireEvent(TrackerEvent tracked) => OnMainThread(() => onEvent.Fire(tracked));

    static void PrintInternal(string message)
    {
        if (PrintImmediately)
            OnMainThread(() => Log.Write(LogType.Log, $"<color=#c78996>{message}</color>"));
    }

    static void OnMainThread(Action action)
    {
        if (mainContext == null || Thread.CurrentThread == mainThread)
            action();
        else
            mainContext.Post(_ => action(), null);
    }

    sealed class Step(long startedAt)
    {
        public readonly long StartedAt = startedAt;

        /// <summary>None while the step runs. A step that is stopped again keeps its first duration.</summary>
        public long? Duration;
    }
}
