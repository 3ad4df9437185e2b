using System.Diagnostics;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Battles;

/// <summary>A battle is its data, its seed and its inputs, and nothing else.</summary>
public class ReplayTests
{
    const int Length = 600;

    [Fact]
    public void TheBytesOfASnapshotGiveTheSameBattleAgain()
    {
        var (room, hashes) = Play();
        var replay = new Engine(new EngineSnapshot(room.Engine.Snapshot().ToBytes()).Build());

        Assert.True(replay.Configuration.Environment.IsSnapshot());
        AssertSame(hashes, replay);
    }

    [Fact]
    public void ABattleWithoutOutputsIsTheSameBattle()
    {
        var (room, hashes) = Play();
        var configuration = new EngineSnapshot(room.Engine.Snapshot().ToBytes()).Build();
        configuration.Environment &= ~EngineEnvironment.Client;
        var replay = new Engine(configuration);

        AssertSame(hashes, replay);
        Assert.True(replay.Outputs.IsEmpty);
    }

    [Fact]
    public void AnotherProcessComesToTheSameEnd()
    {
        using var process = Process.Start(new ProcessStartInfo("dotnet", ["exec", typeof(ReplayTests).Assembly.Location])
        {
            RedirectStandardOutput = true,
            Environment = { ["DOTNET_TieredCompilation"] = "0" }, // all code is compiled at once, another way than here
        })!;
        var hash = process.StandardOutput.ReadToEnd().Trim();
        process.WaitForExit();

        Assert.Equal($"{Play().Hashes[^1]:X16}", hash);
    }

    static void Main() => Console.WriteLine($"{Play().Hashes[^1]:X16}");

    [Fact]
    public void ARewindLeadsToTheSameStateAndTellsItsEndOnly()
    {
        var (room, hashes) = Play();
        var engine = room.Engine;

        Assert.Equal(200, engine.GoTo(200));
        Assert.Equal(hashes[200], StateHash.Of(engine));
        Assert.Equal(2, engine.Outputs.Count);
        Assert.IsType<StartOverOutput>(engine.Outputs.Dequeue());
        Assert.Equal(200, Assert.IsType<StartOutput>(engine.Outputs.Dequeue()).Tick);

        Assert.True(engine.Backward());
        Assert.Equal(hashes[199], StateHash.Of(engine));
        Assert.Equal(199, engine.GoTo(0));
    }

    [Fact]
    public void ANewStartKeepsTheSeedUnlessItIsGivenOne()
    {
        var (room, hashes) = Play();
        room.Engine.StartOver(-1);
        Assert.Equal(hashes[1], StateHash.Of(room.Engine));
        Assert.Equal(room.Seed, room.State.RandomSeed);

        room.Engine.StartOver(5);
        Assert.Equal((1, 5), (room.Engine.Tick, room.State.RandomSeed));
        Assert.Equal(5, room.Engine.Snapshot().Snapshot.RandomSeed);
    }

    /// <summary>A hero with many perks and companions runs through a room full of enemies and traps; the hash of every tick is kept.</summary>
    static (Room Room, List<ulong> Hashes) Play()
    {
        var room = new Room { Seed = 77 }
            .With(PlayerPassiveAbility.Shield, PlayerPassiveAbility.FireCircle, PlayerPassiveAbility.PoisonSword, PlayerPassiveAbility.MultiShot, PlayerPassiveAbility.Ricochet, PlayerPassiveAbility.DeathBomb)
            .Put(BattleData.Wall, (3, 6), (4, 6), (7, 9)).Put(BattleData.Water, (6, 6))
            .Place(BattleData.Hound, 2.5f, 10f).Place(BattleData.Mage, 8.5f, 10f).Place(BattleData.Dummy, 5.5f, 15f)
            .Place(BattleData.Saw, 5.5f, 8f, """{"Orientation":1,"From":2,"To":2}""").Place(BattleData.ShootingWall, 0.5f, 5.5f, """{"Delay":20,"BulletId":4,"ShootDirections":[{"Count":1,"FlightLength":9}]}""")
            .Wave(40, true, (BattleData.Hound, 2.5f, 12f), (BattleData.Mage, 8.5f, 12f))
            .Wave(40, true, (BattleData.Mage, 5.5f, 13f));
        (room.Player.Health, room.Player.TotalHealth) = (5000, 5000);
        room.Player.Pets = [new Pet { Id = BattleData.Pet }];
        room.Player.Buddies = [new Buddy { Id = BattleData.Buddy, Weapon = room.Player.Weapon, Armor = { Id = -1 }, Totem1 = { Id = -1 }, Totem2 = { Id = -1 } }];

        List<ulong> hashes = [0, StateHash.Of(room.Engine)];
        for (var tick = 2; tick <= Length && !room.Engine.State.IsExited; tick++)
        {
            if (tick % 100 < 30) room.Add(new MoveInput { Direction = tick * 3f });
            if (tick % 100 == 30) room.Add(new StopMoveInput());
            if (tick == 150) room.Add(new AddPassiveAbilityInput { Ability = PlayerPassiveAbility.FreezeCircle });
            room.Step();
            hashes.Add(StateHash.Of(room.Engine));
        }

        Assert.Equal(hashes.Count, hashes.Distinct().Count());
        return (room, hashes);
    }

    static void AssertSame(List<ulong> hashes, Engine replay)
    {
        for (var tick = 1; tick < hashes.Count; tick++)
        {
            replay.FastForward(tick);
            if (hashes[tick] != StateHash.Of(replay)) Assert.Fail($"The replay drifts in tick {tick}");
        }
    }
}
