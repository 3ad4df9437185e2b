using System.Globalization;
using Desktop;
using Game;
using Platform;

if (args is ["--help"])
{
    Terminal.Print(Launch.Usage);
    return 0;
}

Launch launch;
try
{
    launch = Launch.Read(args);
}
catch (FormatException fault)
{
    Terminal.PrintError($"{fault.Message}\n\n{Launch.Usage}");
    return 1;
}

try
{
    return Play(launch);
}
catch (PlatformNotSupportedException fault)
{
    Terminal.PrintError(fault.Message);
    return 1;
}

static int Play(Launch launch)
{
    NativeHeap.KeepSmall();
    Precompiler.Start();
    using var window = new Window("Tolvane", launch.Options.Width, launch.Options.Height);
    using var signals = new EndSignals(window);
    if (!launch.HasSize)
        window.FitOnMonitor();
    launch = launch with
    {
        Options = launch.Options with { Width = window.Width, Height = window.Height, Language = CultureInfo.CurrentUICulture.TwoLetterISOLanguageName },
    };
    using var folder = new GameFolder(launch.Options);
    if (!folder.CanBePlayed)
    {
        folder.Refuse(launch, window);
        return 1;
    }

    FrameLoop.Start(launch.Options, window);
    var faults = new FaultCount();
    using var server = LocalServer.OfSettings();
    GameClient.Register(server);
    TimedExit.Schedule(launch);
    Scene.Load(SplashScreen.SceneName);
    FrameLoop.Run();
    // The server still has to close its data, which the player need not watch. A new start may take the folder, and waits for that data by itself.
    window.Hide();
    folder.Dispose();
    return launch.Seconds != null && faults.HasAny ? 2 : 0;
}
