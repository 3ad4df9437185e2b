using System.Diagnostics;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Battles;

/// <summary>A battle is its data, its seed and its inputs, and nothing else.</summary>
public class ReplayTests
{
    [Fact]
    public void The_bytes_of_a_snapshot_give_the_same_battle_again()
    {
        var (room, hashes) = Play();
        var replay = new Engine(new EngineSnapshot(room.Engine.Snapshot().ToBytes()).Build());

        Assert.True(replay.Configuration.Environment.IsSnapshot());
        AssertSame(hashes, replay);
    }

    [Fact]
    public void A_battle_without_outputs_is_the_same_battle()
    {
        var (room, hashes) = Play();
        var configuration = new EngineSnapshot(room.Engine.Snapshot().ToBytes()).Build();
        configuration.Environment &= ~EngineEnvironment.Client;
        var replay = new Engine(configuration);

        AssertSame(hashes, replay);
        Assert.True(replay.Outputs.IsEmpty);
    }

    [Theory]
    [InlineData("DOTNET_TieredCompilation", "0")] // all code is optimised from its first call on
    [InlineData("DOTNET_JITMinOpts", "1")] // no code is ever optimised
    [InlineData("DOTNET_EnableHWIntrinsic", "0")] // a processor without vector instructions
    public void Another_process_plays_the_same_battles(string setting, string value)
    {
        var start = new ProcessStartInfo("dotnet", ["exec", typeof(ReplayTests).Assembly.Location, "3"]) { RedirectStandardOutput = true };
        start.Environment[setting] = value;
        using var process = Process.Start(start)!;
        var hashes = process.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        process.WaitForExit();

        Assert.Equal(HashesOfBattles(randomRooms: 3), hashes);
    }

    /// <summary>Run as a program, the tests print the hash of every tick of some battles: any two builds must print the same.</summary>
    static void Main(string[] args) => Console.WriteLine(string.Join('\n', HashesOfBattles(args is [var rooms] ? int.Parse(rooms) : 40)));

    [Fact]
    public void A_rewind_leads_to_the_same_state_and_tells_its_end_only()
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
    public void A_new_start_keeps_the_seed_unless_it_is_given_one()
    {
        var (room, hashes) = Play();
        room.Engine.StartOver(-1);
        Assert.Equal(hashes[1], StateHash.Of(room.Engine));
        Assert.Equal(room.Seed, room.State.RandomSeed);

        room.Engine.StartOver(5);
        Assert.Equal((1, 5), (room.Engine.Tick, room.State.RandomSeed));
        Assert.Equal(5, room.Engine.Snapshot().Snapshot.RandomSeed);
    }

    static IEnumerable<string> HashesOfBattles(int randomRooms) => Enumerable.Range(0, randomRooms)
        .SelectMany(seed => RandomRoom.Play(RandomRoom.Create(seed, EngineEnvironment.Client), 400))
        .Concat(Play().Hashes)
        .Select(hash => $"{hash:X16}");

    /// <summary>A hero with many perks and companions dies in a room full of enemies and traps, is revived and wins. Gives the hashes by tick.</summary>
    static (Room Room, List<ulong> Hashes) Play()
    {
        var room = new Room { Seed = 77, Player = { Health = 10, TotalHealth = 5000, Armors = [new Armor { Id = BattleData.Armor }] } }
            .With(PlayerPassiveAbility.Shield, PlayerPassiveAbility.FireCircle, PlayerPassiveAbility.PoisonSword)
            .With(PlayerPassiveAbility.MultiShot, PlayerPassiveAbility.Ricochet, PlayerPassiveAbility.DeathBomb).WithPet().WithBuddy()
            .Put(BattleData.Wall, (3, 6), (4, 6), (7, 9)).Put(BattleData.Water, (6, 6))
            .Place(BattleData.Hound, 2.5f, 10f).Place(BattleData.Mage, 8.5f, 10f).Place(BattleData.Dummy, 5.5f, 15f)
            .Place(BattleData.Spears, 5.5f, 2.5f, """{"ActiveTicks":30,"DeactivatedTicks":40,"DamageCooldown":15}""")
            .Place(BattleData.Saw, 5.5f, 8f, """{"Orientation":1,"From":2,"To":2}""")
            .Place(BattleData.ShootingWall, 0.5f, 5.5f, """{"Delay":20,"BulletId":4,"ShootDirections":[{"Count":1,"FlightLength":9}]}""")
            .Wave(40, byTimer: true, (BattleData.Hound, 2.5f, 12f), (BattleData.Mage, 8.5f, 12f))
            .Wave(40, byTimer: true, (BattleData.Mage, 5.5f, 13f));
        room.Data.Armors[0].Levels[0].Abilities = ArmorAbilities.PoisonAllEnemiesUponEnteringARoom; // the rules queue an input of their own for it
        room.Engine.Inputs.AddInput(new AddPassiveAbilityInput { Tick = 150, Ability = PlayerPassiveAbility.FreezeCircle });

        List<ulong> hashes = [0, StateHash.Of(room.Engine), .. RandomRoom.Play(room, 5000)];

        Assert.Equal(ExitReason.Success, room.Engine.State.ExitState);
        Assert.Contains(room.Log, entry => entry.Name == nameof(PlayerReviveOutput));
        Assert.Equal(hashes.Count, hashes.Distinct().Count());
        return (room, hashes);
    }

    static void AssertSame(List<ulong> hashes, Engine replay)
    {
        for (var tick = 1; tick < hashes.Count; tick++)
        {
            if (replay.State.ExitState == ExitReason.Fail)
                replay.State.Continue();
            replay.FastForward(tick);
            if (hashes[tick] != StateHash.Of(replay))
                Assert.Fail($"The replay drifts in tick {tick}");
        }
    }
}
