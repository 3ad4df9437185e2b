using Game.Analytics;
using Game.UI;
using Platform;

namespace Game;

/// <summary>The first scene: a short show, then the game.</summary>
public sealed class SplashScreen : Component
{
    public const string SceneName = "Splash";

    public Timeline Timeline { get; init; } = null!;
    public SoundSource Sound { get; init; } = null!;

    public static void BuildScene()
    {
        var screen = UiTemplate.Screen(SceneName, CanvasLayers.Interface);
        var picture = new SplashPicture(screen);
        var sound = screen.Object.Add(new SoundSource { Group = SoundGroup.Of(SceneName) });
        var jingle = AudioLibrary.BuiltIn("UI_Sounds").Find((int)AudioId.Splash_audio)!;
        sound.Group!.Volume = jingle.DefaultVolume;
        var timeline = screen.Object.Add(new Timeline
        {
            Duration = SplashPicture.Seconds,
            Clip = Clip.Make(SceneName, SplashPicture.Seconds, (_, time) => picture.Pose(time)),
            Sounds = [new(sound, new TimelineSound(0, SplashPicture.Seconds, jingle.Clip!))],
        });
        screen.Object.Add(new SplashScreen { Timeline = timeline, Sound = sound });
    }

    protected override void OnWake()
    {
        // The sound service does not exist yet, so its stored switch is read here.
        Sound.Volume = Preferences.Plain.GetInt("/AudioController/music", 1);
        TimeTracker.StartSession();
        LoadingTimeComponent.Create();
    }

    protected override void OnStart()
    {
        TimeTracker.Start(TimeTracker.TrackId.SplashScreen);
        StartRoutine(Show());
    }

    IEnumerator<Wait> Show()
    {
        // The program's first picture is slow to draw. The next frame's time step includes that delay, so the show begins only after it.
        yield return Wait.Frame;
        yield return Wait.Frame;
        Timeline.Play();
        StartRoutine(Prepare());
        yield return Wait.Seconds(Timeline.Duration);
        for (var server = OwnServer.Starting(); server.MoveNext();)
            yield return server.Current;

        TimeTracker.Stop(TimeTracker.TrackId.SplashScreen);
        TimeTracker.Start(TimeTracker.TrackId.LoadGameScene);
        Scene.Load(GameClient.GameScene);
    }

    /// <summary>Makes the resources that the game needs first, one in each frame. If the show ends earlier, the game makes the rest.</summary>
    IEnumerator<Wait> Prepare()
    {
        var paths = new ResourcesPath();
        foreach (var preset in PresetList.All(paths))
        {
            preset.Make();
            yield return Wait.Frame;
        }

        // This takes longer than a frame, so it waits until the picture has come to rest.
        yield return Wait.While(() => Timeline.Time < SplashPicture.RestsAt);
        Resources.BuiltIn.Load<SceneObject>(paths.PreloaderPath);
    }
}
