/*
 * Times the client's way to a loaded profile in fresh processes that share one data folder. The
 * parent writes the settings, then runs this program six times with the folder in an environment
 * variable; that variable sends each child into Start. There a local server and the client run in
 * one process until the profile has a character. The folder outlives the children, so later ones
 * find what the first has stored.
 */
using System.Diagnostics;
using Desktop;
using Game;
using Platform;
using Server;

namespace Benchmarks;

/// <summary>
/// From the end of the splash screen to the signed-in player with the profile, on a device that has started before. Each start is a process of its
/// own, so that compiling counts; frames come 60 a second, and nothing is drawn.
/// </summary>
static class LaterStart
{
    const string FolderVariable = "TOLVANE_BENCHMARK_FOLDER";
    const int Starts = 5, Port = 18493;

    public static void Run()
    {
        if (Environment.GetEnvironmentVariable(FolderVariable) is { } given)
        {
            Start(given);
            return;
        }

        var folder = Directory.CreateTempSubdirectory("tolvane-start-").FullName;
        File.WriteAllText(Path.Combine(folder, "settings.json"), $$"""{"Host":"http://127.0.0.1:{{Port}}"}""");
        for (var start = 0; start <= Starts; start++)
        {
            Console.Write(start == 0 ? "first start, without question and comic: " : "later start: ");
            // The argument must stay the name under which Program lists this measurement. The
            // children run one after another, since all use the same port.
            Process.Start(new ProcessStartInfo(Environment.ProcessPath!, "start") { Environment = { [FolderVariable] = folder } })!.WaitForExit();
        }

        Directory.Delete(folder, recursive: true);
    }

    static void Start(string folder)
    {
        Precompiler.Start();
        var server = Task.Run(() => GameServer.Start(new ServerOptions { Port = Port, DataFolder = Path.Combine(folder, "server") })).Result;
        FrameLoop.Start(new Options { DataFolder = folder }, new Host());
        Log.Allow(LogType.Exception);
        Preferences.Plain.Set(PrivacyPolicyController.AgreedKey, 1);
        Preferences.Plain.Set(ComicsBundleLoadingController.ShownKey, 1);
        GameClient.Register();
        Scene.Load(SplashScreen.SceneName);

        // Starts only when the game scene is built, so the server's start and the splash screen
        // are not counted.
        var watch = new Stopwatch();
        Scene.Register(GameClient.GameScene, () =>
        {
            watch.Start();
            GameClient.BuildGameScene();
        });
        while (Game.Game.Context?.UserContext?.Resolve<UserProfileController>() is not { Character: not null })
        {
            var frameStart = Stopwatch.GetTimestamp();
            FrameLoop.Step(1 / 60.0);
            // Sleeps for what is left of 16 ms: 11 ms after a frame of 5.7 ms, none after one of
            // 20 ms. Max keeps the value from going negative.
            Thread.Sleep(Math.Max(0, 16 - (int)Stopwatch.GetElapsedTime(frameStart).TotalMilliseconds));
        }

        Console.WriteLine($"{watch.ElapsedMilliseconds} ms");
        FrameLoop.Quit();
        Task.Run(() => server.DisposeAsync().AsTask()).Wait();
    }
}
