using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Spawns;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Spawns;

/// <summary>Brings the enemies that were ordered. When the room is empty, those of a wave come sooner.</summary>
public sealed class SpawnEnemySystem : ISystem, ISystemInitialize
{
    Matcher<Filter> orderMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => orderMatcher = state.Spawns.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var shortest = gameState.DescriptionsProvider.Constants.EnemyWaveSpawnDelay;
        var isRoomEmpty = !gameState.HasFighters();
        using var orders = orderMatcher.Select(gameState, out var filter);
        foreach (var order in orders)
        {
            ref var spawn = ref filter.Spawns[order.Index];
            if (isRoomEmpty && spawn.WaveSpawn && spawn.TicksToSpawn > shortest)
                spawn.TicksToSpawn = shortest;
            else
                spawn.TicksToSpawn--;

            // The last delay is there for the player to see where they will stand.
            if (spawn.WaveSpawn && spawn.TicksToSpawn == shortest - 1 && gameState.Output.IsGenerate)
            {
                var output = gameState.Output.Enqueue<EnemySpawnPointOutput>();
                output.Position = spawn.Position;
                output.Ticks = spawn.TicksToSpawn;
            }

            if (spawn.TicksToSpawn >= 1)
                continue;

            SpawnHelper.Bring(gameState, spawn);
            gameState.DeleteEntity(order);
        }
    }

    public sealed class Filter
    {
        public SpawnEnemyComponent[] Spawns = null!;
    }
}
