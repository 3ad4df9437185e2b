using static Game.Core.TimeTracker;

namespace Game.Analytics;

/// <summary>Reports how long the main steps of the start took. Those that end before the sign-in wait, and get their numbers when they are sent.</summary>
public sealed class AnalyticsTimeTrackerController : Controller
{
    static readonly string[] reported =
    [
        nameof(TrackId.LoadGameScene), nameof(TrackId.ShowPrivacyPolicy), nameof(TrackId.LoadingBundles), nameof(TrackId.ParseBundleDescriptions),
        nameof(TrackId.ApplyDescriptions),
    ];

    [Inject] readonly AnalyticsContext analytics = null!;

    readonly List<Data> pendingSteps = [];
    int counter;

    public void TrackPendingSteps()
    {
        foreach (var step in pendingSteps)
            analytics.PL_LogEventStepLoadingTime(step, ++counter);
        pendingSteps.Clear();
    }

    protected override void OnPreinitialize() => SubscribeOnEvent(Lifetime, tracked =>
    {
        if (tracked.Type != EventType.Stop || !reported.Contains(tracked.Id))
            return;

        pendingSteps.Add(tracked.Data);
        if (analytics.IsInited)
            TrackPendingSteps();
    });
}
