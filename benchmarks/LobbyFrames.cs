using System.Diagnostics;
using Desktop;
using Game.UI.Views;
using Journeys;
using Platform;

namespace Benchmarks;

/// <summary>The real lobby, drawn in a window: at rest, while the map is dragged, and while the pages turn.</summary>
static class LobbyFrames
{
    public static void Run()
    {
        var results = Console.Out;
        Console.SetOut(TextWriter.Null);
        using var window = new Window("Tolvane", 540, 960);
        var timer = new DrawingTimer(window);
        using var player = new ScriptedPlayer(Setup.Current with { Host = timer });
        player.Start(Account.Ready.MissionDone(1, 4));
        Screen.Quality = 1;
        player.Pass(1);

        Measure("at rest", () => player.Pass(4));
        Measure("the map is dragged", () =>
        {
            foreach (var (from, to) in ((float, float)[])[(0.3f, 0.7f), (0.7f, 0.3f), (0.7f, 0.3f), (0.3f, 0.7f)])
            {
                player.Drag(ScriptedPlayer.Pixel(0.5f, from), ScriptedPlayer.Pixel(0.5f, to));
                player.Pass(0.5);
            }
        });
        Measure("pages turn for the first time", TurnPages);
        Measure("pages turn again", TurnPages);

        void TurnPages()
        {
            foreach (var page in (MenuPageType[])[MenuPageType.Hero, MenuPageType.Bank, MenuPageType.Talents, MenuPageType.Clan, MenuPageType.Stage]) player.GoTo(page);
        }

        void Measure(string name, Action play)
        {
            timer.Milliseconds.Clear();
            play();
            results.WriteLine($"{name}: {1000 / timer.Milliseconds.Average():0} frames a second, the slowest {timer.Milliseconds.Max():0} ms");
        }
    }

    /// <summary>Times each frame from its first phase to the end of its drawing, without what the scripted player does between two.</summary>
    sealed class DrawingTimer(Window window) : Host
    {
        long start;

        public List<double> Milliseconds { get; } = [];

        public override void ReadInput() => start = Stopwatch.GetTimestamp();

        public override void Draw()
        {
            window.Draw();
            Milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        public override void Render(Camera camera) => window.Render(camera);
    }
}
