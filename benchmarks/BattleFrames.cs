using Game;
using Game.Descriptions;
using Game.Worlds;
using Journeys;
using Kalvo.Engine.Descriptions;
using Simulation;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Benchmarks;

/// <summary>
/// Real battles with their display. First the mission with the campaign's most crowded room is played from its start, so that everything shows
/// for the first time; then the hero stands in that room with a fan of arrows, and nobody can die.
/// </summary>
static class BattleFrames
{
    const int FirstSecondTicks = 30, CrowdFrames = 900, DrawnFrames = 200, DrawnRooms = 3, WarmUpFrames = 120;

    static readonly TimeSpan FramePause = TimeSpan.FromMilliseconds(15);

    static readonly PlayerPassiveAbility[] abilities =
    [
        PlayerPassiveAbility.MultiShot, PlayerPassiveAbility.FrontShot, PlayerPassiveAbility.FrontDiagonalShot, PlayerPassiveAbility.Ricochet,
        PlayerPassiveAbility.Fire, PlayerPassiveAbility.Lightning, PlayerPassiveAbility.FreezeCircle,
    ];

    /// <summary>The game's own work: engine, commands, views and interface.</summary>
    public static void Run()
    {
        using var game = NewGame(isDrawn: false);
        var level = StartMission(game.Player);
        for (var room = 1; room < level.Mission.Steps.Length; room++)
        {
            game.Print($"room {room}: {Describe(Fight(game))}");
            PassGate(game);
        }

        var crowd = EnterCrowd(game.Player, level);
        game.Print($"{crowd}: {Describe(game.Timer.During(() => game.Player.Frames(CrowdFrames)))}");
    }

    /// <summary>With the drawing: the way through the first gates, and the crowded room.</summary>
    public static void RunDrawn(QualityLevel quality)
    {
        using var game = NewGame(isDrawn: true);
        var (player, timer) = (game.Player, game.Timer);
        player.Service<QualityController>().Level = quality;
        var level = StartMission(player);
        for (var room = 1; room <= DrawnRooms; room++)
        {
            timer.Draws = () => timer.Frames.Count % 10 == 0;
            var drawn = Fight(game).FindAll(frame => frame.Drawing > 0);
            timer.Draws = () => true;

            // The loading screen's fades and the delay of the first tick are waits by design; long frames come on top of them.
            var gate = PassGate(game);
            var usual = Math.Max(drawn.Average(frame => frame.Whole), 1000 / 60.0);
            game.Print($"room {room}: {FrameTimer.Rate(drawn)}");
            var longFrames = gate.Sum(frame => Math.Max(frame.Whole - usual * 2, 0)) / 1000;
            game.Print($"gate {room}: {gate.Count / 60.0:0.00} s of waits and {longFrames:0.00} s of long frames");
        }

        var crowd = EnterCrowd(player, level);
        game.Print($"{crowd}: {FrameTimer.Rate(timer.During(() => player.Frames(DrawnFrames)))}");
    }

    static PlayedGame NewGame(bool isDrawn) => new(Account.Ready.Strong().ChapterDone(3), isDrawn);

    /// <returns>The most crowded level.</returns>
    static GameLevel StartMission(ScriptedPlayer player)
    {
        var pack = player.Service<BundleDescription>().LevelPack;
        var level = GameLevel.AllIn(player.Service<GDDescriptions>().Chapters).MaxBy(level => pack.Read(level.Path)!.Enemies?.Length)!;
        player.StartMission(new() { ChapterMission = level.Mission.ToChapterMission() });
        return level;
    }

    /// <summary>From the end of the room's first second to its gate, without the frames in which a window holds the battle up.</summary>
    static List<Frame> Fight(PlayedGame game)
    {
        var (player, world) = (game.Player, game.Player.World!);
        player.Cheat(DebugAction.ImmortalPlayer);
        player.FightUntil(() => player.InWorld<WorldEngineController>().EngineTick > FirstSecondTicks);
        List<Frame> fought = [];
        var (frames, seen) = (game.Timer.Frames, game.Timer.Frames.Count);
        player.FightUntil(() =>
        {
            if (world.Control.IsPlaying)
                fought.AddRange(frames[seen..]);
            seen = frames.Count;
            return player.Session.IsTerminating || player.World != world;
        });
        return fought;
    }

    /// <summary>Plays on to the next room's first ticks.</summary>
    static List<Frame> PassGate(PlayedGame game)
    {
        var (player, left) = (game.Player, game.Player.World);
        return game.Timer.During(() =>
            player.FightUntil(() => player.World != left && player.World != null && player.InWorld<WorldEngineController>().EngineTick > 2));
    }

    static string EnterCrowd(ScriptedPlayer player, GameLevel level)
    {
        player.LoadLevel(level);
        player.Cheat(DebugAction.ImmortalPlayer);
        player.Cheat(DebugAction.ImmortalEnemy);
        foreach (var ability in abilities)
            player.World!.Control.GetInput()!.AddAbility(ability);

        // At a player's pace: busy methods are compiled again in the pauses between frames.
        for (var frame = 0; frame < WarmUpFrames; frame++)
        {
            player.Frames();
            Thread.Sleep(FramePause);
        }

        return $"crowded, {player.InWorld<WorldViewController>().Actors.Collection.Count} actors";
    }

    static string Describe(List<Frame> frames)
    {
        var slowest = frames.MaxBy(frame => frame.Work);
        return $"{frames.Average(frame => frame.Work):0.00} ms and {frames.Average(frame => frame.Garbage) / 1024:0.0} KB a frame;"
            + $" {frames.Count(frame => frame.Work > 16)} over 16 ms, the slowest {slowest.Work:0.0} ms"
            + $" ({slowest.Busy:0.0} on a core, {slowest.Compiling:0.0} compiling, {slowest.Collecting:0.0} collecting)";
    }
}
