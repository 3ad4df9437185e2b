using System.Diagnostics;
using Game.Descriptions;
using Game.Worlds;
using Journeys;
using Kalvo.Engine.Descriptions;
using Platform;
using Simulation;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Benchmarks;

/// <summary>
/// The game's own work in a real battle, without the drawing: engine, commands, views and display. The hero stands in the most crowded
/// room of the campaign with a fan of arrows, and nobody can die.
/// </summary>
static class BattleFrames
{
    const int FirstSecond = 60, Frames = 3600;

    static readonly PlayerPassiveAbility[] abilities =
    [
        PlayerPassiveAbility.MultiShot, PlayerPassiveAbility.FrontShot, PlayerPassiveAbility.FrontDiagonalShot, PlayerPassiveAbility.Ricochet,
        PlayerPassiveAbility.Fire, PlayerPassiveAbility.Lightning, PlayerPassiveAbility.FreezeCircle,
    ];

    public static void Run()
    {
        using var player = new ScriptedPlayer(Setup.Current);
        player.Start(Account.Ready.Strong().ChapterDone(3));
        var pack = player.Service<BundleDescription>().LevelPack;
        var level = GameLevel.AllIn(player.Service<GDDescriptions>().Chapters).MaxBy(level => pack.Read(level.Path)!.Enemies?.Length)!;
        player.StartMission(new()
        {
            ChapterMission = level.Mission.ToChapterMission(), UseCheat = true, StepCategory = level.Step.Category, LevelId = level.Layout,
        });
        if (level.Step.Index > 0) MeasureGate(player);

        player.Cheat(DebugAction.ImmortalPlayer);
        player.Cheat(DebugAction.ImmortalEnemy);
        foreach (var ability in abilities) player.World!.Control.GetInput()!.AddAbility(ability);
        player.Frames(FirstSecond);

        var garbage = GC.GetAllocatedBytesForCurrentThread();
        var times = new double[Frames];
        for (var i = 0; i < Frames; i++) times[i] = Frame();
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;

        Console.WriteLine($"{level.Path}, {player.InWorld<WorldViewController>().Actors.Collection.Count} actors");
        Console.WriteLine($"a frame: {times.Average():0.00} ms and {garbage / 1024.0 / Frames:0.0} KB of garbage; the slowest {times.Max():0.0} ms, {times.Count(time => time > 16)} over 16 ms");
    }

    /// <summary>The loading screen's fades and the delay of the first tick are waits by design; the work comes on top of them.</summary>
    static void MeasureGate(ScriptedPlayer player)
    {
        var left = player.World;
        player.FightUntil(() => player.Session.IsTerminating);
        List<double> times = [];
        while (player.World == left || player.World == null) times.Add(Frame());
        var engine = player.InWorld<WorldEngineController>();
        for (var first = engine.EngineTick; engine.EngineTick == first;) times.Add(Frame());
        Console.WriteLine($"from the gate to the next room's first tick: {times.Count / 60.0:0.00} s of frames, with {times.Sum():0} ms of work in them");
    }

    static double Frame()
    {
        var start = Stopwatch.GetTimestamp();
        FrameLoop.Step(1 / 60.0);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
