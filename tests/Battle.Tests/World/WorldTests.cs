/*
 * Checks a running world through a test room: how placed enemies are counted and numbered, and how
 * enemy graphs work on the component tables. Two tests replace an enemy's graph by a text
 * description before placing it, then look up the built graph and drive it. One makes the tables
 * grow in the middle of a graph step, the other measures that a tick allocates no memory.
 */
using Battle.Tests.Battles;
using Battle.Tests.Graphs;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;
using Kalvo.Engine.Utils;

namespace Battle.Tests.World;

public class WorldTests
{
    readonly Room room = new();

    [Fact]
    public void Every_placed_fighter_counts_in_whatever_wave_and_under_whatever_number()
    {
        room.Place(BattleData.Dummy, 2f, 9f).Place(BattleData.Saw, 4f, 9f).Wave(5, byTimer: true, (BattleData.Hound, 2f, 12f), (BattleData.Mage, 4f, 12f));

        // Four are placed and three count: the saw is no fighter.
        Assert.Equal(3, room.State.StateData.CombatEnemies);
        // The lookup by number has room for one of the two, and the later one holds it, so the
        // count can't be taken from its entries.
        Assert.Equal(BattleData.Mage, room.State.LevelEnemies[3].Id); // both of the wave have the number 3
    }

    [Fact]
    public void Who_comes_after_the_boss_gets_a_free_number()
    {
        room.Place(BattleData.Dummy, 2f, 9f).Put(BattleData.Wall, (1, 1), (2, 1));
        var data = room.State.DescriptionsProvider;

        // The dummy and two walls make three objects, so 4 is the first free number.
        var placed = LevelDescriptionUtils.SpawnNpcAfterBoss(data, EnemyType.Mage, room.Level);

        Assert.Equal((4, BattleData.Mage, 5.5f, 14f), (placed.ObjectId, placed.Id, placed.X, placed.Y));
        // The angel gives a blank description rather than null or an exception.
        Assert.Equivalent(new LevelEnemyDescription(), LevelDescriptionUtils.SpawnNpcAfterBoss(data, EnemyType.Angel, room.Level));
    }

    [Fact]
    public void A_node_that_fills_the_enemy_tables_beyond_their_size_loses_nothing()
    {
        room.Data.Enemies[0].Graph = GraphText.DescribeWhole("""
            ticks IntNode 0=50
            again FlowNode
            rest Enemies.Behaviours.WaitNode
            tick Enemies.Behaviours.WaitNode
            start:0 > tick:0
            tick:1 > again:0
            again:1 > rest:0
            ticks:0 > rest:2
            """);
        var enemies = room.Place(BattleData.Dummy, 5.5f, 15f).State.Enemies;
        // Keeps hold of the present array, to show later that the table has moved to another one.
        var (enemy, before) = (enemies.Single(), enemies.NodeGraph.RawComponents);
        var graph = room.State.DescriptionsProvider.GetGraphByEnemyId(BattleData.Dummy)!;
        // Runs while the graph is passing from again to rest. The 300 new entities make the tables
        // grow at that moment, so whatever the step still writes must land in the new arrays.
        graph.OnLeave("again", _ =>
        {
            for (var i = 0; i < 300; i++)
                room.State.CreateEntity<EnemyEntityManager>();
        });

        // More than one enemy means that the handler has run.
        Assert.True(room.RunUntil(_ => enemies.Count > 1, 5));

        // Without this the test could pass with no growth at all and would prove nothing.
        Assert.NotSame(before, enemies.NodeGraph.RawComponents);
        Assert.Equal(graph.Find("rest").Index, enemies.NodeGraph[enemy].NodeIndex);
        // The wait was set to 50, and one tick may have passed before the room stopped.
        Assert.InRange(enemies.StateBehaviour[enemy].RemainingTicks, 49, 50);
    }

    /// <summary>No physics and no bullets here, so the measure is exact: not a byte.</summary>
    [Fact]
    public void Queries_table_writes_graph_steps_and_outputs_allocate_nothing()
    {
        // The graph has no end: loop repeats the wait a random number of times, then again leads
        // back to the start. So there is work for as many ticks as the test runs.
        room.Data.Enemies[0].Graph = GraphText.DescribeWhole("""
            count RandomIntNode 0=1 1=4
            loop LoopNode
            rest Enemies.Behaviours.WaitNode
            again ToStartNode!
            start:0 > loop:0
            count:0 > loop:4
            loop:3 > rest:0
            rest:1 > loop:2
            loop:1 > again:0
            """);
        var state = room.Place(BattleData.Dummy, 2f, 15f).Place(BattleData.Dummy, 8f, 15f).State;
        var (enemies, outputs) = (state.Enemies, room.Engine.Outputs);
        var matcher = enemies.CreateMatcher<Placed>();
        var graph = state.DescriptionsProvider.GetGraphByEnemyId(BattleData.Dummy)!;
        var info = new EnemyInfo(enemies.StateBehaviour, enemies.Positions);
        // Runs first without measuring, so that pools and buffers reach their size and the code is
        // compiled before the count begins.
        for (var tick = 0; tick < 100; tick++)
            Tick(tick);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var tick = 0; tick < 1000; tick++)
            Tick(tick);
        // The difference is taken before Assert.Equal is entered, so the assertion's own
        // allocations don't count.
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Tick(int tick)
        {
            // The list is lent and has to go back to the pool below; otherwise each tick would
            // need another one.
            var found = matcher.Lend(out var placed);
            foreach (var enemy in found)
            {
                // Set and deleted at once, so both writes are measured and the table doesn't fill
                // up over the ticks.
                enemies.Hides[enemy] = new EnemyHideComponent();
                enemies.Hides.Delete(enemy);
                info.EntityId = enemy;
                graph.Execute(enemies.NodeGraph, enemy, tick, state, info);
                state.Output.Enqueue<MoveOutput>().Position = placed.Positions[enemy.Index].Position;
                // The line is removed as soon as it is added, for the same reason, but it still
                // sends its output.
                state.TrajectoryLines.Delete(state.TrajectoryLines.AddLine(enemy, default, default, default, 0f, sendToOutput: true, 1));
            }

            state.Pool.Return(found);
            // Releasing each output lets the next tick's Enqueue take it again instead of making a
            // new one.
            while (!outputs.IsEmpty)
                outputs.ReleaseToPool(outputs.Dequeue());
        }
    }

    sealed class Placed
    {
        /// <summary>
        /// Not assigned here: the matcher supplies the array, which is indexed by the entity's
        /// slot.
        /// </summary>
        public PositionComponent[] Positions = null!;
    }
}
