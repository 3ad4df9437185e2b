/*
 * Tests the engine's frame around the battle: building the level, the tick limit, the queues of
 * inputs and outputs, movement, and revival. Some tests use the engine that a Room holds, others
 * build one from the room's configuration, or make a queue alone to test it without a battle. They
 * rely on tick 1 having run in the constructor, so states and start outputs can be read without a
 * step.
 */
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Battles;

public class EngineTests
{
    [Fact]
    public void A_new_engine_has_run_the_tick_that_builds_the_level()
    {
        var room = new Room().Place(BattleData.Dummy, 5.5f, 9f).Put(BattleData.Wall, (3, 5)).Put(BattleData.Water, (4, 5)).WithPet().WithBuddy();
        room.Player.Health = 60;
        var engine = new Engine(room.Configure());
        var world = ((EngineState)engine.State).GameState;

        Assert.Equal(1, engine.Tick);
        // Of the two obstacles only the wall is counted, not the water.
        Assert.Equal(1, world.Walls.Count);
        Assert.Equal(11, world.GetManagerId<Kalvo.Engine.Game.Managers.BuddyEntityManager>());

        var start = Assert.IsType<StartOutput>(engine.Outputs.Dequeue());
        Assert.Equal((11, 16), (start.Width, start.Height));
        // Obstacles are placed by cell and told by centre: cell (3, 5) becomes (3.5, 5.5).
        Assert.Equal(
            [(BattleData.Wall, 3.5f, 5.5f), (BattleData.Water, 4.5f, 5.5f)],
            start.Obstacles.Select(obstacle => (obstacle.Id, obstacle.Position.X, obstacle.Position.Y)));

        var (enemy, hero, pet, buddy) = (start.Enemies.Single(), start.Players.Single(), start.Pets.Single(), start.Buddies.Single());
        Assert.Equal((BattleData.Dummy, new(5.5f, 9f), 100, 100), (enemy.Id, enemy.Position, enemy.Health, enemy.TotalHealth));
        Assert.Equal(("hero", new(5.5f, 2.5f), 60, 100), (hero.UserId.Id, hero.Position, hero.Health, hero.TotalHealth));
        Assert.Equal((BattleData.Bow, BattleData.Pet, BattleData.Buddy), (hero.Weapon.Id, pet.Id, buddy.Id));
        // The ids told at the start must be those of the world, since later outputs refer to the
        // same entities.
        Assert.Equal<UniqueId>(
            [world.Enemies.Single(), world.Players.Single(), world.Pets.Single(), world.Buddies.Single()],
            [enemy.UniqueId, hero.UniqueId, pet.UniqueId, buddy.UniqueId]);
    }

    [Fact]
    public void The_tick_limit_holds_in_a_debug_environment_only()
    {
        // FastForward takes the tick to reach, not a number of ticks. With a limit of 20 the debug
        // engine stops there with MaxTick, while the server engine goes on to 50.
        foreach (var (environment, tick, exit) in new[] { (EngineEnvironment.Debug, 20, ExitReason.MaxTick), (EngineEnvironment.Server, 50, ExitReason.None) })
        {
            var configuration = new Room { Environment = environment }.Place(BattleData.Dummy, 5.5f, 15f).Configure();
            configuration.MaxTicks = 20;
            var engine = new Engine(configuration);

            Assert.Equal(tick, engine.FastForward(50));
            Assert.Equal(exit, engine.State.ExitState);
        }
    }

    [Fact]
    public void Inputs_come_in_the_order_of_their_ticks_and_arrivals()
    {
        var engine = new Room().Engine;
        var inputs = new EngineInputs(new EngineContext { State = (EngineState)engine.State }, new EngineCommandsProvider());
        // Three inputs share tick 7 and one for tick 6 comes last. It must come out first, and the
        // other three in the order they were added, which sorting by tick alone wouldn't promise.
        Input[] added = [At(7), At(7), At(7), At(6)];
        foreach (var input in added)
            inputs.AddInput(input);

        Assert.True(inputs.Contains<MoveInput>(6));
        // The lookup goes by exact type: a MoveInput isn't found as its base class Input.
        Assert.False(inputs.Contains<Input>(6));
        Assert.Equal([added[3], added[0], added[1], added[2]], Enumerable.Range(0, 4).Select(_ => inputs.Dequeue()));
        // Tick 1 has already run, so an input for it comes too late and is refused.
        var error = Assert.Throws<ArgumentException>(() => inputs.AddInput(At(1)));
        Assert.EndsWith("Тик действия:1. Тик игры:1, тип:Kalvo.Engine.Inputs.MoveInput", error.Message);

        static Input At(int tick) => new MoveInput { Tick = tick };
    }

    [Fact]
    public void Outputs_are_used_again_and_given_back_once()
    {
        var outputs = new EngineOutputs();
        var first = outputs.Enqueue<DamageOutput>(5);
        first.HealthReduced = 9;
        outputs.ReleaseToPool(outputs.Dequeue());

        // If a second release went through, the pool would hold the object twice and hand it to
        // two events at once.
        Assert.Throws<ArgumentException>(() => outputs.ReleaseToPool(first));
        var second = outputs.Enqueue<DamageOutput>(6);
        Assert.Same(first, second);
        // The 9 from its first use is gone, and the new tick is set.
        Assert.Equal((6, 0), (second.Tick, second.HealthReduced));
        // The second output is still queued, so this also empties the queue and leaves nothing to
        // dequeue.
        outputs.ReturnToPoolAll();
        Assert.Throws<InvalidOperationException>(outputs.Dequeue);
    }

    [Fact]
    public void A_move_is_one_step_in_its_direction()
    {
        var room = new Room();
        room.Data.Constants.PlayerMoveDistancePerTick = 10.5f;
        room.Data.Constants.SpeedOfTheWingPercent = 0.1f;
        // At 90 degrees the whole step lies in Y.
        var step = Kalvo.Engine.Commands.EngineMoveCommand.GetMoveTo(90f, room.State, room.Hero);
        Assert.Equal(10.5f, step.Y, 3);

        room.Add(new AddPassiveAbilityInput { Ability = PlayerPassiveAbility.SpeedOfTheWing }).Step();
        // The percentage shortens the step, and the result is a whole 9 rather than 10.5 × 0.9 =
        // 9.45.
        Assert.Equal(9f, Kalvo.Engine.Commands.EngineMoveCommand.GetMoveTo(90f, room.State, room.Hero).Y, 3);
    }

    [Fact]
    public void A_dead_hero_comes_back_where_it_fell_with_what_it_had()
    {
        var room = new Room().With(PlayerPassiveAbility.Shield).Place(BattleData.Dummy, 5.5f, 15f);
        room.Player.Pets = [new Pet { Id = BattleData.Pet }];
        var first = room.Hero;
        // Both the id and the place are kept from before the death, because the revived hero is a
        // new entity.
        var place = room.State.Players.Positions[first].Position;
        room.Add(new DebugActionInput { Action = DebugActionInput.DebugAction.DamageToPlayer100 }).Run(5);
        Assert.Equal(ExitReason.Fail, room.Engine.State.ExitState);

        room.Add(new PlayerReviveInput());
        // Continue lifts the Fail, so that the ticks run again and the waiting revive input is
        // carried out.
        room.Engine.State.Continue();
        room.Run(3);

        Assert.NotEqual(first, room.Hero);
        Assert.Equal((100, place), (room.Health, room.State.Players.Positions[room.Hero].Position));
        Assert.Equal(1, room.State.Players.Abilities[room.Hero].Count(PlayerPassiveAbility.Shield));
        // The pet must belong to the new hero; the old id no longer stands for anyone.
        Assert.Equal(room.Hero, room.State.Pets.Pets[room.State.Pets.Single()].Owner);
        Assert.Equal(ExitReason.None, room.Engine.State.ExitState);

        var (hash, tick) = (StateHash.Of(room.Engine), room.Engine.Tick);
        room.Run(50);
        // Going back from 50 ticks later must give the same state again, revival included.
        Assert.Equal(tick, room.Engine.GoTo(tick));
        Assert.Equal(hash, StateHash.Of(room.Engine));
    }
}
