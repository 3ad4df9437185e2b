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
        var lines = Enumerable.Range(0, Lines).Select(line => $"{line}: {string.Concat(Enumerable.Repeat("Three chests and no bow. ", 1 + line * 7 % 5))}");
        using var game = new PlayedGame(Account.Ready.InClan().Says([.. lines]));
        var player = game.Player;
        player.GoTo(MenuPageType.Clan);
        player.Tap(ScriptLocalization.Clan_Chat);
        player.Pass(1);

        var list = player.See<ClanChatTab>().Object.Get<InfiniteScroll>(Find.Children)!;

        // The way down again is measured: on the way up much runs for the first time.
        Scroll(-2400);
        var reached = list.GetVisibleIndexList()[^1];
        game.Print($"scrolling back from line {reached}: {FrameTimer.Rate(game.Timer.During(() => Scroll(2400)))}");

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
