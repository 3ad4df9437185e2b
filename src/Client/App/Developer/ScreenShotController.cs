using Platform;

namespace Game;

/// <summary>For developers: F2 saves a picture of the screen into the game's data folder; with Shift, one in every language.</summary>
public sealed class ScreenShotController : Controller
{
    [Inject] readonly Game game = null!;
    [Inject] readonly Events events = null!;

    protected override void OnInitialize()
    {
        if (game.IsDebug)
            events.OnUpdate.Subscribe(Lifetime, Update);
    }

    static void Tell()
    {
        Log.Write(LogType.Log, "ScreenCapture Taken!");
        Log.Write(LogType.Log, $"ScreenCap Location: {Folders.Persistent}");
    }

    static void Update()
    {
        if (!Keys.WentDown(Key.F2))
            return;

        if (Keys.Held(Key.Shift))
        {
            new SceneObject(nameof(ScreenShotsHelper)).Add<ScreenShotsHelper>().Init(Folders.Persistent, Tell);
            return;
        }

        Screen.Save(Path.Combine(Folders.Persistent, $"_Screenshot_{Clock.Utc.ToFileTimeUtc()}.png"));
        Tell();
    }
}
