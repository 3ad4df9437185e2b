using System.Diagnostics;
using Battle.Tests.Battles;
using Kalvo.Engine;

namespace Benchmarks;

/// <summary>How long a battle takes to begin in a level of 11 x 16 tiles. A rewind does the same again.</summary>
static class BattleStart
{
    const int Starts = 200;

    public static void Run()
    {
        var room = new Room { Environment = EngineEnvironment.Client };
        for (var x = 0; x < 10; x += 2)
            for (var y = 5; y < 15; y += 2) room.Put(BattleData.Wall, (x, y)).Place(BattleData.Dummy, x + 1.5f, y + 0.5f);

        var configuration = room.Configure();
        for (var i = 0; i < Starts; i++) _ = new Engine(configuration);

        var started = Stopwatch.GetTimestamp();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Starts; i++) _ = new Engine(configuration);
        var milliseconds = Stopwatch.GetElapsedTime(started).TotalMilliseconds / Starts;
        Console.WriteLine($"a new engine with its first tick: {milliseconds:0.00} ms, {(GC.GetAllocatedBytesForCurrentThread() - bytes) / Starts / 1024} KiB");
    }
}
