using Game.UI.Views;
using Journeys;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Benchmarks;

/// <summary>
/// The memory of the process, with its server and with what a software renderer holds, over 30 missions and 200 windows. The missions are the same
/// ten of all chapters, three times, so that growth is a leak and not new content. The fights are cut short.
/// </summary>
static class LongPlay
{
    const int Rounds = 3, Windows = 200, DrawnEvery = 30;

    static readonly (int Chapter, int Mission)[] missions = [(1, 1), (1, 2), (1, 3), (1, 4), (2, 1), (2, 2), (2, 3), (3, 1), (3, 2), (3, 3)];

    public static void Run()
    {
        using var game = new PlayedGame(LobbyTour.Account.ChapterDone(3).Energy(10_000));
        var tour = new LobbyTour(game.Player);
        double? first = null;
        for (var round = 1; round <= Rounds; round++)
        {
            game.Timer.Draws = () => Platform.Clock.Frame % DrawnEvery == 0;
            while (tour.Opened * Rounds < Windows * round)
                tour.Run();
            foreach (var (chapter, mission) in missions)
            {
                Win(game.Player, chapter, mission);
                tour.CloseAll();
                game.Timer.Frames.Clear();
            }

            ShowLobby(game, tour);
            var managed = GC.GetTotalMemory(forceFullCollection: true) / 1e6;
            var all = Environment.WorkingSet / 1e6;
            first ??= all;
            game.Print($"after {round * missions.Length} missions and {tour.Opened} windows: {all:0} MB ({all / first - 1:+0.0 %;-0.0 %;0.0 %}),"
                + $" of them {managed:0} MB of objects on a heap of {GC.GetGCMemoryInfo().TotalCommittedBytes / 1e6:0} MB");
        }
    }

    /// <summary>Each time the same is to be measured: the lobby with all that it has painted, and no window that has come up over it by itself.</summary>
    static void ShowLobby(PlayedGame game, LobbyTour tour)
    {
        game.Player.Pass(3);
        tour.CloseAll();
        game.Timer.Draws = () => true;
        game.Player.Pass(0.5);
        game.Timer.Frames.Clear();
    }

    static void Win(ScriptedPlayer player, int chapter, int mission)
    {
        player.StartMission(chapter, mission);
        player.FightUntil(() =>
        {
            if (player.World is { Control.IsPlaying: true } && Platform.Clock.Frame % 60 == 0)
            {
                player.Cheat(DebugAction.DieAll);
                player.Cheat(DebugAction.RestorePlayerHealth);
                player.Cheat(DebugAction.MovePlayerToExit);
            }

            return player.Session.IsNewGame;
        });
        player.See<SessionResultWindow>();
        player.WaitUntilLoaded();
    }
}
