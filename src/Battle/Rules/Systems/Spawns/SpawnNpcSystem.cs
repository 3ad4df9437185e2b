using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Spawns;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Spawns;

/// <summary>Brings the characters that were ordered, each for its player.</summary>
public sealed class SpawnNpcSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> orderMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => orderMatcher = state.Spawns.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var orders = orderMatcher.Select(gameState, out var filter);
        foreach (var order in orders)
        {
            ref var spawn = ref filter.Spawns[order.Index];
            if (--spawn.TicksToSpawn < 1)
                Spawn(gameState, order, spawn);
        }
    }

    static void Spawn(GameState state, EntityId order, in SpawnNpcComponent spawn)
    {
        var npc = EnemyHelpers.CreateEnemy(state, new AddEnemyConfig { Id = spawn.Id, Level = spawn.Level, X = spawn.Position.X, Y = spawn.Position.Y });
        state.Enemies.Npcs[npc] = state.Enemies.Npcs[npc] with { PlayerIndex = spawn.Player };
        SpawnHelper.Report(state, npc, spawn.Level, health: default);
        state.DeleteEntity(order);
    }

    public sealed class Filter
    {
        public SpawnNpcComponent[] Spawns = null!;
    }
}
