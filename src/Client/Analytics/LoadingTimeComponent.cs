using Platform;

namespace Game.Analytics;

/// <summary>
/// Reports once how long the player waited from the program's start to the end of the start-up picture, without the time in the background. A
/// start that asks the privacy question is not reported. It begins with the splash screen.
/// </summary>
public sealed class LoadingTimeComponent : Component
{
    float pausedAt, pausedSeconds;
    int? splashSeconds;

    /// <summary>The measurement of this start; none once it has reported.</summary>
    public static LoadingTimeComponent? Instance => Scene.Find(nameof(LoadingTimeComponent))?.Get<LoadingTimeComponent>();

    int Seconds => (int)Clock.SinceStart - (int)pausedSeconds;

    public static void Create() => new SceneObject(nameof(LoadingTimeComponent)).Add<LoadingTimeComponent>().Object.Survive();

    /// <summary>The start-up picture shows, or begins to hide.</summary>
    public void OnMainPreloader(bool isShown)
    {
        var game = Game.Context;
        if (isShown)
        {
            if (game.Resolve<PrivacyPolicyController>()!.PrivaceAgreed)
                splashSeconds ??= Seconds;
            else
                Scene.Destroy(Object);
        }
        else if (splashSeconds is { } splash)
        {
            game.Analytics.PL_LogEventTotalLoadingTime(Seconds, splash, Seconds - splash);
            game.Resolve<AnalyticsTimeTrackerController>()!.TrackPendingSteps();
            Scene.Destroy(Object);
        }
    }

    protected override void OnWake() => FrameLoop.Paused += OnPaused;
    protected override void OnDestroyed() => FrameLoop.Paused -= OnPaused;

    void OnPaused(bool isPaused)
    {
        if (isPaused)
            pausedAt = Clock.SinceStart;
        else
            pausedSeconds += Clock.SinceStart - pausedAt;
    }
}
