using Platform;

namespace Game;

/// <summary>The first scene: a short show, then the game.</summary>
public sealed class SplashScreen : Component
{
    public Timeline Show { get; init; } = null!;

    protected override void OnWake()
    {
        foreach (var track in Show.Sounds)
            if (track.Source is { } source) source.Volume = Preferences.Plain.GetInt("/AudioController/music", 1);

        TimeTracker.StartSession();
    }

    protected override void OnStart()
    {
        TimeTracker.Start(TimeTracker.TrackId.SplashScreen);
        Show.Play();
        StartRoutine(LoadGameAfter(Show.Duration));
    }

    static IEnumerator<Wait> LoadGameAfter(float seconds)
    {
        yield return Wait.Seconds(seconds);
        TimeTracker.Stop(TimeTracker.TrackId.SplashScreen);
        TimeTracker.Start(TimeTracker.TrackId.LoadGameScene);
        Scene.Load("Game");
    }
}
