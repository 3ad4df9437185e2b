/*
 * Checks that the battle's own systems take no new memory once a crowded fight has settled. A room
 * with many perks, a pet, a buddy and three kinds of monsters warms up first; then the test ticks
 * each system itself, so that it can measure the bytes of each one apart. What the physics library
 * needs for new bullet bodies is measured separately and taken off.
 */
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Physics;
using Kalvo.Engine.Game.Systems;
using Kalvo.Engine.Game.Systems.Physics;
using nkast.Aether.Physics2D.Dynamics;

namespace Battle.Tests.Battles;

public class AllocationTests
{
    /// <summary>
    /// The memory that the physics library takes, in its step and for each new body, doesn't count. Pools and lists may still grow, now
    /// and then, when there is more of something than ever before.
    /// </summary>
    [Fact]
    public void The_rules_allocate_nothing_in_a_steady_tick()
    {
        var room = new Room { Player = { Health = int.MaxValue, TotalHealth = int.MaxValue } }.WithPet().WithBuddy()
            .With(PlayerPassiveAbility.Shield, PlayerPassiveAbility.FireCircle, PlayerPassiveAbility.FreezeSword)
            .With(PlayerPassiveAbility.Lightning, PlayerPassiveAbility.Poison, PlayerPassiveAbility.Ricochet, PlayerPassiveAbility.MultiShot);
        for (var x = 1.5f; x < 10f; x += 2f)
            room.Place(BattleData.Dummy, x, 13f).Place(BattleData.Hound, x, 10f).Place(BattleData.Mage, x, 12f);
        // With nobody dying, neither hero nor monsters, the load stays the same through all the
        // ticks.
        foreach (var enemy in room.Data.Enemies)
            enemy.Levels[0].Health = int.MaxValue;
        var state = room.Run(1000).State;
        var context = ((EngineState)room.Engine.State).Context;
        var root = new EngineRootSystem();
        root.OnInitialize(context, state);

        var bodyCost = MeasureBody();
        var allocations = new Dictionary<string, int>();
        // The engine ran tick 1 when it was built and 1000 more in the room, so 1002 is the next
        // one.
        for (var tick = 1002; tick < 1600; tick++)
        {
            foreach (var system in root.Systems)
            {
                var (before, bullets) = (GC.GetAllocatedBytesForCurrentThread(), state.Bullets.Count);
                system.OnTick(context, state, tick);
                // Only a growing number of bullets is charged for bodies; when more vanish than
                // appear, the difference is negative and counts as zero.
                var bytes = GC.GetAllocatedBytesForCurrentThread() - before - Math.Max(0, state.Bullets.Count - bullets) * bodyCost;
                if (bytes > 0 && system is not PhysicSystem)
                    allocations[system.GetType().Name] = allocations.GetValueOrDefault(system.GetType().Name) + 1;
            }

            // Outputs that stayed out of the pool would have to be made anew in later ticks and
            // would show up as allocations.
            context.Output.ReturnToPoolAll();
        }

        // The number counts ticks, not bytes: a system may allocate in 3 of the 598.
        Assert.DoesNotContain(allocations, system => system.Value > 3);
    }

    /// <summary>The memory that the library alone takes for a body with two circles.</summary>
    static long MeasureBody()
    {
        var (world, owner) = (new nkast.Aether.Physics2D.Dynamics.World(), new PhysicBodyOwner(PhysicBodyOwnerType.Bullet));
        var least = long.MaxValue;
        for (var i = 0; i < 5; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var body = new GameBody(1, owner) { BodyType = BodyType.Dynamic };
            body.CreateCircle(0.1f, 1f);
            body.CreateCircle(0.1f, 1f);
            world.Add(body);
            // The least of five rounds leaves out one-time costs, such as a list of the world that
            // grows with its first body.
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
            world.Remove(body);
        }

        return least;
    }
}
