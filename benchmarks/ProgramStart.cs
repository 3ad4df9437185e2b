using System.Diagnostics;
using Desktop;
using Game;
using Game.UI.Views;
using Journeys;
using Platform;

namespace Benchmarks;

/// <summary>
/// The real program with its window, server and splash screen, on a device that has started before: from the start of the process until the lobby
/// can be tapped. Each start is a process of its own, which runs the program's entry point and looks on from another thread.
/// </summary>
static class ProgramStart
{
    const string FolderVariable = "TOLVANE_BENCHMARK_FOLDER";
    const int Starts = 3;

    public static void Run()
    {
        if (Environment.GetEnvironmentVariable(FolderVariable) is { } given)
        {
            Start(given);
            return;
        }

        var folder = Directory.CreateTempSubdirectory("tolvane-start-").FullName;
        Prepare(folder);
        for (var start = 0; start < Starts; start++)
            Process.Start(new ProcessStartInfo(Environment.ProcessPath!, "program-start") { Environment = { [FolderVariable] = folder } })!.WaitForExit();

        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Leaves what a player past the tutorials has on the device, the server's data included.</summary>
    static void Prepare(string folder)
    {
        using var game = new PlayedGame(Account.Ready.MissionDone(1, 4), isDrawn: false);
        game.Player.Quit();
        game.Player.Server.Stop();
        Copy(game.Player.DataFolder, folder);
        Copy(game.Player.Server.DataFolder, Path.Combine(folder, "server"));
    }

    static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
    }

    static void Start(string folder)
    {
        var results = Console.Out;
        Console.SetOut(TextWriter.Null);
        var began = Process.GetCurrentProcess().StartTime;
        double? firstFrame = null, splashEnd = null, signedIn = null;
        _ = Task.Run(async () =>
        {
            while (!FrameLoop.IsRunning)
                await Task.Delay(10);
            FrameLoop.Post(Look);
        });
        typeof(Window).Assembly.EntryPoint!.Invoke(null, [new[] { "--data", folder, "--size", "540x960" }]);

        void Look()
        {
            var now = (DateTime.Now - began).TotalSeconds;
            firstFrame ??= now;
            if (Game.Game.Context == null)
                splashEnd = now;
            if (Game.Game.Context?.UserContext?.Resolve<UserProfileController>() is { Character: not null })
                signedIn ??= now;
            if (signedIn == null || !Sight.All<MainMenu>().Any() || Sight.All<PreloaderViewComponent>().Any())
            {
                FrameLoop.Post(Look);
                return;
            }

            results.WriteLine($"a usable lobby after {now:0.00} s: the splash screen from {firstFrame:0.00} to {splashEnd:0.00}, signed in at {signedIn:0.00}");
            FrameLoop.Quit();
        }
    }
}
