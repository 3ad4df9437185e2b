using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Components.Spawns;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Spawns;

/// <summary>Brings the enemies that were ordered. Those of a wave hurry when the room is empty.</summary>
public sealed class SpawnEnemySystem : ISystem, ISystemInitialize
{
    Matcher<Filter> orderMatcher = null!;
    Matcher<EnemyFilter> enemyMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        orderMatcher = state.Spawns.CreateMatcher<Filter>();
        enemyMatcher = state.Enemies.CreateMatcher<EnemyFilter>();
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var shortest = gameState.DescriptionsProvider.Constants.EnemyWaveSpawnDelay;
        var isRoomEmpty = !enemyMatcher.Any();
        using var orders = orderMatcher.Select(gameState, out var filter);
        foreach (var order in orders)
        {
            ref var spawn = ref filter.Spawns[order.Index];
            if (isRoomEmpty && spawn.WaveSpawn && spawn.TicksToSpawn > shortest) spawn.TicksToSpawn = shortest;
            else spawn.TicksToSpawn--;

            if (spawn.TicksToSpawn < 1) Spawn(gameState, order, spawn);
        }
    }

    static void Spawn(GameState state, EntityId order, in SpawnEnemyComponent spawn)
    {
        var enemy = EnemyHelpers.CallEnemy(state, spawn.Id, spawn.Level, spawn.Position, spawn.ObjectId);
        state.Enemies.Parents[enemy] = new EnemyParentComponent { Parent = spawn.Parent };
        if (state.Output.IsGenerate)
        {
            var health = state.Enemies.Healths[enemy];
            var output = state.Output.Enqueue<SpawnEnemyOutput>();
            (output.UniqueId, output.Id, output.Level, output.Position) = (enemy, spawn.Id, spawn.Level, spawn.Position);
            (output.Health, output.TotalHealth) = (health.Health, health.Total);
        }

        state.DeleteEntity(order);
    }

    public sealed class Filter
    {
        public SpawnEnemyComponent[] Spawns = null!;
    }

    [Exclude(typeof(EnemyIgnoreToExitComponent))]
    public sealed class EnemyFilter;
}
