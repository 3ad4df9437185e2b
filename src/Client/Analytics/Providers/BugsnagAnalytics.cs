using Platform;

namespace Game.Analytics;

/// <summary>The crash reporter. It takes no reports; on a phone it watches the log for errors.</summary>
public sealed class BugsnagAnalytics : IAnalytics
{
    public const string Service = "Bugsnag";

    const int MaxBreadcrumbs = 25;
    const float RepeatSeconds = 5;

    static readonly Queue<string> breadcrumbs = [];

    readonly NativeClass sdk = new(Service);
    (string Text, float Time)? lastReport;
    bool inited;

    /// <summary>Notes what the game is doing; the last few notes go out with a report.</summary>
    public static void LeaveBreadcrumb(string text)
    {
        if (breadcrumbs.Count == MaxBreadcrumbs)
            breadcrumbs.Dequeue();
        breadcrumbs.Enqueue(text);
    }

    public void Init(string? id)
    {
        if (Device.Kind == DeviceKind.Desktop)
            return;

        sdk.Call("start", SettingsHelper.BugsnagKey, SettingsHelper.BugsnagReleaseStage, MaxBreadcrumbs);
        Log.Written -= OnLogged;
        Log.Written += OnLogged;
        inited = true;
    }

    public void SetUserId(string? id)
    {
        if (id != null && inited)
            sdk.Call("setUser", id, id, $"{id}@unknown");
    }

    public void OnApplicationQuit() => Log.Written -= OnLogged;

    /// <summary>Runs on whichever thread wrote the line.</summary>
    void OnLogged(string text, string trace, LogType type)
    {
        if (type is LogType.Error or LogType.Exception)
            FrameLoop.Post(() => Notify(text));
    }

    /// <summary>An error that repeats in every frame is reported now and then.</summary>
    void Notify(string text)
    {
        if (lastReport is { } last && last.Text == text && Clock.RealNow - last.Time < RepeatSeconds)
            return;

        lastReport = (text, Clock.RealNow);
        Services.Note(Service, $"notify: {text}\n{string.Join("\n", breadcrumbs)}");
    }
}
