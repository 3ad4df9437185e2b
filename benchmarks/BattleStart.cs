using Battle.Tests.Battles;
using BenchmarkDotNet.Attributes;
using Kalvo.Engine;

namespace Benchmarks;

/// <summary>How long a battle takes to begin in a level of 11 x 16 tiles. A rewind does the same again.</summary>
public class BattleStart
{
    readonly EngineConfiguration configuration;

    public BattleStart()
    {
        var room = new Room { Environment = EngineEnvironment.Client };
        for (var x = 0; x < 10; x += 2)
            for (var y = 5; y < 15; y += 2)
                room.Put(BattleData.Wall, (x, y)).Place(BattleData.Dummy, x + 1.5f, y + 0.5f);

        configuration = room.Configure();
    }

    [Benchmark]
    public Engine NewEngineWithItsFirstTick() => new(configuration);
}
