/*
 * Checks that a battle engine comes out in the same state after going back, starting over or
 * sharing its provider with another engine. The tests set up a Room, let it step the engine tick
 * by tick, then call the engine directly and compare a hash of the state with one taken earlier.
 * Room builds the engine on the first access to Engine or State, so the setup has to come before
 * that. It also empties the output queue after its steps, while outputs of a direct call stay
 * there for the test to read.
 */
using System.Runtime.CompilerServices;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Battles;

/// <summary>Special cases of a rewind: whatever was done to the engine before, the battle must be the same.</summary>
public class RewindTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so no battle leaks into the
    /// next.
    /// </summary>
    readonly Room room = new Room().Place(BattleData.Dummy, 5.5f, 9f);

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(5)]
    public void What_the_rules_queue_for_themselves_outlasts_a_rewind(int tick)
    {
        room.Data.Armors[0].Levels[0].Abilities = ArmorAbilities.PoisonAllEnemiesUponEnteringARoom;
        room.Player.Armors = [new Armor { Id = BattleData.Armor }];
        // A battle begins at tick 1, so nine steps end at tick 10, where the second GoTo leads
        // back to.
        var hash = StateHash.Of(room.Run(9).Engine);
        Assert.Equal(1, room.State.Enemies.PoisonDamage.Count);
        var recorded = room.Engine.Snapshot().Snapshot.Inputs.Length;

        room.Engine.GoTo(tick);
        room.Engine.GoTo(10);

        Assert.Equal(hash, StateHash.Of(room.Engine));
        // An equal count shows that the replay neither lost an input nor queued one twice.
        Assert.Equal(recorded, room.Engine.Snapshot().Snapshot.Inputs.Length);
    }

    [Fact]
    public void The_players_inputs_beyond_the_tick_are_forgotten_but_not_those_of_a_recording()
    {
        // Add stamps an input with the next tick: two dodges fall on tick 5 and one on tick 10,
        // and the run ends at tick 14.
        room.Run(3).Add(Dodge()).Add(Dodge()).Run(5).Add(Dodge()).Run(5);
        var hash = StateHash.Of(room.Engine);
        var replay = new Engine(room.Engine.Snapshot().Build());

        // Going back to 6 drops the dodge of tick 10 from the live engine, leaving two; the replay
        // has it as a recorded input and must reach the old hash again.
        foreach (var engine in new[] { room.Engine, replay })
            foreach (var tick in new[] { 14, 6, 14 })
                engine.GoTo(tick);

        Assert.Equal(2, room.State.Players.Abilities[room.Hero].Count(PlayerPassiveAbility.Dodge));
        Assert.Equal(hash, StateHash.Of(replay));

        static Input Dodge() => new AddPassiveAbilityInput { Ability = PlayerPassiveAbility.Dodge };
    }

    [Fact]
    public void The_start_after_a_rewind_tells_all_that_is_there_even_without_a_hero()
    {
        room.Player.Pets = [new Pet { Id = BattleData.Pet }];
        room.Player.Buddies = [new() { Id = BattleData.Buddy, Weapon = room.Player.Weapon, Armor = { Id = -1 }, Totem1 = { Id = -1 }, Totem2 = { Id = -1 } }];
        room.Place(BattleData.Saw, 3f, 12f, """{"Orientation":1,"From":1,"To":2}""");
        Assert.True(room.RunUntil(_ => room.State.Bullets.Count > 0, 50));
        // Run stops as soon as the battle is exited, so this is the tick of the defeat, not five
        // ticks later.
        var death = room.Add(new DebugActionInput { Action = DebugActionInput.DebugAction.DamageToPlayer100 }).Run(5).Engine.Tick;
        room.Add(new PlayerReviveInput()).Engine.State.Continue();
        room.Run(3).Engine.GoTo(death);

        // Another output comes ahead of the start and has to be taken off first.
        room.Engine.Outputs.Dequeue();
        var start = Assert.IsType<StartOutput>(room.Engine.Outputs.Dequeue());
        Assert.Equal(ExitReason.Fail, room.Engine.State.ExitState);
        Assert.Equal((0, 1), (start.Players.Count, start.Pets.Count));
        Assert.Equal(BattleData.Bow, Assert.Single(start.Buddies).Weapon.Id);
        Assert.Equal([0f, 3f], start.Enemies.Select(enemy => enemy.MoveRange.Length));
        Assert.NotEmpty(start.Bullets);
    }

    [Fact]
    public void A_new_start_is_told_and_forgets_all_but_the_configured_inputs()
    {
        var configuration = room.Configure();
        configuration.Inputs = [new PlayerHealthInput { Tick = 2, Health = 7, TotalHealth = 9 }];
        configuration.Tick = 3;
        var engine = new Engine(configuration);
        var hash = StateHash.Of(engine);
        engine.Inputs.AddInput(new StopAttackInput { Tick = 4 });
        // Still waiting when the engine stops at tick 10, so the new start has to clear pending
        // inputs as well as used ones.
        engine.Inputs.AddInput(new StopAttackInput { Tick = 50 });
        engine.FastForward(10);

        engine.StartOver(-1);

        Assert.Equal((hash, 0), (StateHash.Of(engine), engine.Inputs.Count));
        Assert.Equal(0, Assert.IsType<StartOverOutput>(engine.Outputs.Dequeue()).Tick);
        Assert.Equal(1, Assert.IsType<StartOutput>(engine.Outputs.Dequeue()).Tick);
        Assert.False(engine.Backward());
    }

    [Fact]
    public void One_provider_serves_battle_after_battle()
    {
        room.Player.Pets = [new Pet { Id = BattleData.Pet }];
        var configuration = room.Configure();
        var first = new Engine(configuration);
        first.FastForward(200);

        // Both engines must get this same configuration, because Configure makes a new provider
        // per call.
        var second = new Engine(configuration);
        configuration.Providers.ResetGraphs(((EngineState)first.State).GameState); // the first is put away late
        second.FastForward(200);

        Assert.Equal(StateHash.Of(first), StateHash.Of(second));
    }

    [Fact]
    public void A_provider_keeps_no_world_alive_that_it_was_released_from()
    {
        var configuration = room.Place(BattleData.Hound, 2.5f, 12f).WithPet().Configure();
        var world = PlayAndPutAway(configuration);

        GC.Collect();

        Assert.False(world.IsAlive);
        // Keeps the provider reachable during the collection; otherwise it could be collected
        // along with the world and the test would prove nothing.
        GC.KeepAlive(configuration);

        // Without inlining, the engine and world locals are gone with this frame and cannot keep
        // the world alive.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference PlayAndPutAway(EngineConfiguration configuration)
        {
            var engine = new Engine(configuration);
            engine.FastForward(50);
            var world = ((EngineState)engine.State).GameState;
            configuration.Providers.ResetGraphs(world);
            return new WeakReference(world);
        }
    }
}
