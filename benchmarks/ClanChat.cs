using System.Diagnostics;
using Desktop;
using Game;
using Game.Social;
using Game.UI;
using Game.UI.Views;
using Journeys;
using Platform;

namespace Benchmarks;

/// <summary>A full chat in a real window, scrolled from its newest line to its oldest.</summary>
static class ClanChat
{
    const int Lines = 100, Frames = 400;

    public static void Run()
    {
        using var window = new Window("Tolvane", 540, 960);
        using var player = new ScriptedPlayer(new Setup { Host = window });
        var lines = Enumerable.Range(0, Lines).Select(line => $"{line}: {string.Concat(Enumerable.Repeat("Three chests and no bow. ", 1 + line * 7 % 5))}");
        player.Start(Account.Ready.InClan().Says([.. lines]));
        player.GoTo(MenuPageType.Clan);
        player.Tap(ScriptLocalization.Clan_Chat);
        player.Pass(1);

        var list = player.See<ClanChatTab>().Object.Get<InfiniteScroll>(Find.Children)!;

        // The way down again is measured: on the way up much runs for the first time.
        Scroll(-2400);
        var reached = list.GetVisibleIndexList()[^1];
        var began = Stopwatch.GetTimestamp();
        Scroll(2400);
        Console.WriteLine($"scrolling back from line {reached}: {Frames / Stopwatch.GetElapsedTime(began).TotalSeconds:0} frames a second");

        void Scroll(float speed)
        {
            for (var i = 0; i < Frames; i++)
            {
                list.Velocity = new(0, speed);
                FrameLoop.Step(1 / 60.0);
            }
        }
    }
}
