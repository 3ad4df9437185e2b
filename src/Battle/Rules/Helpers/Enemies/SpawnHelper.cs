using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Components.Spawns;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>Orders an enemy or a character to appear after some ticks.</summary>
public static class SpawnHelper
{
    public static void SpawnWaveEnemy(GameState state, LevelEnemyDescription enemy, int ticksToSpawn) => Spawn(state, new SpawnEnemyComponent
    {
        Id = enemy.Id,
        Level = enemy.Level,
        Position = new Point2F(enemy.X, enemy.Y),
        ObjectId = enemy.ObjectId,
        TicksToSpawn = ticksToSpawn,
        WaveSpawn = true,
    });

    public static void SpawnEnemyWithDelay(GameState state, int enemyId, int enemyLevel, Point2F position, int ticksToSpawn, EntityId parent) =>
        Spawn(state, new SpawnEnemyComponent
        {
            Id = enemyId,
            Level = enemyLevel,
            Position = position,
            TicksToSpawn = ticksToSpawn,
            Parent = parent,
        });

    public static void SpawnNpcWithDelay(GameState state, int npcId, int npcLevel, Point2F position, PlayerIndex playerIndex, int ticksToSpawn) =>
        state.Spawns.Nps[state.CreateEntity<SpawnEntityManager>()] = new SpawnNpcComponent
        {
            Id = npcId,
            Level = npcLevel,
            Position = position,
            TicksToSpawn = ticksToSpawn,
            Player = playerIndex,
        };

    /// <summary>Lets an enemy that was ordered or called appear now.</summary>
    internal static void Bring(GameState state, in SpawnEnemyComponent order)
    {
        var enemy = EnemyHelpers.CallEnemy(state, order.Id, order.Level, order.Position, order.ObjectId);
        state.Enemies.Parents[enemy] = new EnemyParentComponent { Parent = order.Parent };
        Report(state, enemy, order.Level, state.Enemies.Healths[enemy]);
    }

    /// <summary>Tells the views of a new enemy or character, with the level and the health to show.</summary>
    internal static void Report(GameState state, EntityId enemy, int level, HealthComponent health)
    {
        if (!state.Output.IsGenerate)
            return;

        var output = state.Output.Enqueue<SpawnEnemyOutput>();
        output.UniqueId = enemy;
        output.Id = state.Enemies.Enemies[enemy].Id;
        output.Position = state.Enemies.Positions[enemy].Position;
        output.Level = level;
        output.Health = health.Health;
        output.TotalHealth = health.Total;
    }

    static void Spawn(GameState state, SpawnEnemyComponent enemy) => state.Spawns.Enemies[state.CreateEntity<SpawnEntityManager>()] = enemy;
}
