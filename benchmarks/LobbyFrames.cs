/*
 * Plays four scenes in the lobby one after another on a single game and prints the frame rate of
 * each. Their order matters, as the last repeats the page turns once their first-time work is
 * done.
 */
using Game.UI.Views;
using Journeys;

namespace Benchmarks;

/// <summary>The real lobby, drawn in a window: at rest, while the map is dragged, and while the pages turn.</summary>
static class LobbyFrames
{
    public static void Run()
    {
        using var game = new PlayedGame(Account.Ready.MissionDone(1, 4));
        var player = game.Player;

        Measure("at rest", () => player.Pass(3));
        Measure("the map is dragged", () =>
        {
            // The four drags add up to zero, +0.4 - 0.4 - 0.4 + 0.4 of the height.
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
            // Stage comes last, so the second round begins on the page where the first one ended.
            foreach (var page in (MenuPageType[])[MenuPageType.Hero, MenuPageType.Bank, MenuPageType.Talents, MenuPageType.Clan, MenuPageType.Stage])
                player.GoTo(page);
        }

        void Measure(string name, Action play) => game.Print($"{name}: {FrameTimer.Rate(game.Timer.During(play))}");
    }
}
