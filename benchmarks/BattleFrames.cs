using System.Diagnostics;
using Desktop;
using Game;
using Game.Descriptions;
using Game.Worlds;
using Journeys;
using Kalvo.Engine.Descriptions;
using Platform;
using Simulation;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Benchmarks;

/// <summary>
/// Real battles with their display. First the mission with the campaign's most crowded room is played from its start, so that everything shows
/// for the first time; then the hero stands in that room with a fan of arrows, and nobody can die.
/// </summary>
static class BattleFrames
{
    const int FirstSecondTicks = 30, CrowdFrames = 900;

    static readonly PlayerPassiveAbility[] abilities =
    [
        PlayerPassiveAbility.MultiShot, PlayerPassiveAbility.FrontShot, PlayerPassiveAbility.FrontDiagonalShot, PlayerPassiveAbility.Ricochet,
        PlayerPassiveAbility.Fire, PlayerPassiveAbility.Lightning, PlayerPassiveAbility.FreezeCircle,
    ];

    /// <summary>The game's own work: engine, commands, views and interface.</summary>
    public static void Run() => Run(new FrameTimer(null), rooms: int.MaxValue);

    /// <summary>The same with the drawing, at medium quality.</summary>
    public static void RunDrawn()
    {
        using var window = new Window("Tolvane", 540, 960);
        Run(new FrameTimer(window), rooms: 3);
    }

    static void Run(FrameTimer timer, int rooms)
    {
        var results = Console.Out;
        Console.SetOut(TextWriter.Null);
        using var player = new ScriptedPlayer(Setup.Current with { Host = timer });
        player.Start(Account.Ready.Strong().ChapterDone(3));
        Screen.Quality = 1;
        var pack = player.Service<BundleDescription>().LevelPack;
        var level = GameLevel.AllIn(player.Service<GDDescriptions>().Chapters).MaxBy(level => pack.Read(level.Path)!.Enemies?.Length)!;

        player.StartMission(new() { ChapterMission = level.Mission.ToChapterMission() });
        for (var room = 1; room <= Math.Min(rooms, level.Mission.Steps.Length - 1); room++) results.WriteLine($"room {room}: {PlayRoom(player, timer)}");

        player.LoadLevel(level);
        player.Cheat(DebugAction.ImmortalPlayer);
        player.Cheat(DebugAction.ImmortalEnemy);
        foreach (var ability in abilities) player.World!.Control.GetInput()!.AddAbility(ability);
        player.Pass(3);
        timer.Frames.Clear();
        player.Frames(CrowdFrames);
        results.WriteLine($"{level.Path}, {player.InWorld<WorldViewController>().Actors.Collection.Count} actors: {Describe(timer.Frames)}");
    }

    /// <summary>The loading screen's fades and the delay of the first tick are waits by design; long frames come on top of them.</summary>
    static string PlayRoom(ScriptedPlayer player, FrameTimer timer)
    {
        var world = player.World;
        player.Cheat(DebugAction.ImmortalPlayer);
        player.FightUntil(() => player.InWorld<WorldEngineController>().EngineTick > FirstSecondTicks);
        List<Frame> fought = [];
        timer.Frames.Clear();
        player.FightUntil(() =>
        {
            if (world!.Control.IsPlaying) fought.AddRange(timer.Frames);
            timer.Frames.Clear();
            return player.Session.IsTerminating || player.World != world;
        });

        player.FightUntil(() => player.World != world && player.World != null && player.InWorld<WorldEngineController>().EngineTick > 2);
        var usual = Math.Max(fought.Average(frame => frame.Work + frame.Drawing), 1000 / 60.0);
        return $"{Describe(fought)}; to the next room's first tick {timer.Frames.Count / 60.0:0.00} s of waits"
            + $" and {timer.Frames.Sum(frame => Math.Max(frame.Work + frame.Drawing - usual * 2, 0)) / 1000:0.00} s of long frames";
    }

    static string Describe(List<Frame> frames)
    {
        var work = $"{frames.Average(frame => frame.Work):0.00} ms and {frames.Average(frame => frame.Garbage) / 1024:0.0} KB a frame,"
            + $" the slowest {frames.Max(frame => frame.Work):0.0} ms, {frames.Count(frame => frame.Work > 16)} over 16 ms";
        return frames[0].Drawing == 0 ? work
            : $"{work}; drawn {1000 / frames.Average(frame => frame.Work + frame.Drawing):0} a second, the slowest in {frames.Max(frame => frame.Drawing):0} ms";
    }

    /// <summary>Milliseconds of the game's own work and of the drawing, and the bytes that the former left behind.</summary>
    readonly record struct Frame(double Work, double Drawing, long Garbage);

    /// <summary>Times each frame from its first phase to its last, which leaves out what the scripted player does between two.</summary>
    sealed class FrameTimer(Window? window) : Host
    {
        long start, allocated;

        public List<Frame> Frames { get; } = [];

        public override void ReadInput()
        {
            allocated = GC.GetAllocatedBytesForCurrentThread();
            start = Stopwatch.GetTimestamp();
        }

        public override void Draw()
        {
            var (work, garbage) = (Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - allocated);
            window?.Draw();
            Frames.Add(new Frame(work, window == null ? 0 : Stopwatch.GetElapsedTime(start).TotalMilliseconds - work, garbage));
        }

        public override void Render(Camera camera) => window?.Render(camera);
    }
}
