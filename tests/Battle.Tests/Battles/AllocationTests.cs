using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Systems;
using Kalvo.Engine.Game.Systems.Physics;

namespace Battle.Tests.Battles;

public class AllocationTests
{
    /// <summary>
    /// Counted apart: what the physics library allocates in its step, and what each new body costs. Lists may still grow, now and
    /// then, when there are more bullets than ever.
    /// </summary>
    [Fact]
    public void TheRulesAllocateNothingInASteadyTick()
    {
        var room = new Room().With(PlayerPassiveAbility.Shield, PlayerPassiveAbility.FireCircle, PlayerPassiveAbility.FreezeSword);
        for (var x = 1; x < 10; x += 2) room.Place(BattleData.Dummy, x + 0.5f, 13f).Place(BattleData.Hound, x + 0.5f, 10f).Place(BattleData.Mage, x + 0.5f, 12f);
        foreach (var enemy in room.Data.Enemies) enemy.Levels[0].Health = int.MaxValue;
        (room.Player.Health, room.Player.TotalHealth) = (int.MaxValue, int.MaxValue);
        room.Run(100);

        var state = room.State;
        var context = ((EngineState)room.Engine.State).Context;
        var root = new EngineRootSystem();
        root.OnInitialize(context, state);
        var bodyCost = MeasureBody(state);
        var allocations = new Dictionary<string, int>();
        for (var tick = 101; tick < 1600; tick++)
        {
            foreach (var system in root.Systems)
            {
                var (before, bullets) = (GC.GetAllocatedBytesForCurrentThread(), state.Bullets.Count);
                system.OnTick(context, state, tick);
                var bytes = GC.GetAllocatedBytesForCurrentThread() - before - Math.Max(0, state.Bullets.Count - bullets) * bodyCost;
                if (tick > 1000 && bytes > 0 && system is not PhysicSystem)
                    allocations[system.GetType().Name] = allocations.GetValueOrDefault(system.GetType().Name) + 1;
            }

            context.Output.ReturnToPoolAll();
        }

        Assert.DoesNotContain(allocations, system => system.Value > 2);
    }

    static long MeasureBody(GameState state)
    {
        var most = 0L;
        for (var i = 0; i < 20; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var body = state.Physics.CreateBullet(EntityId.Empty, new Point2F(5f, 5f), 0.1f, ActorType.Player, MoveAbility.Undefined, 1f, BulletCollisionType.Default);
            most = Math.Max(most, GC.GetAllocatedBytesForCurrentThread() - before);
            state.Physics.Destroy(body);
        }

        return most;
    }
}
