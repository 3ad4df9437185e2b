using System.Globalization;
using Desktop;
using Game;
using Platform;

if (args is ["--help"])
{
    Console.WriteLine(Launch.Usage);
    return 0;
}

Launch launch;
try
{
    launch = Launch.Read(args);
}
catch (FormatException fault)
{
    Console.Error.WriteLine($"{fault.Message}\n\n{Launch.Usage}");
    return 1;
}

try
{
    return Play(launch);
}
catch (PlatformNotSupportedException fault)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}

static int Play(Launch launch)
{
    NativeHeap.KeepSmall();
    Precompiler.Start();
    using var window = new Window("Tolvane", launch.Options.Width, launch.Options.Height);
    if (!launch.HasSize)
        window.FitOnMonitor();
    var language = CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;
    FrameLoop.Start(launch.Options with { Width = window.Width, Height = window.Height, Language = language }, window);
    var faults = new FaultCount();
    using var server = new LocalServer();
    if (launch.Seconds is { } seconds)
        new SceneObject("End of the check").Add(new TimedExit(seconds, launch.Picture)).Object.Survive();
    GameClient.Register();

    // The splash screen needs no server.
    Scene.Register(GameClient.GameScene, () =>
    {
        server.Wait();
        GameClient.BuildGameScene();
    });
    Scene.Load(SplashScreen.SceneName);
    FrameLoop.Run();
    return launch.Seconds != null && faults.HasAny ? 2 : 0;
}
