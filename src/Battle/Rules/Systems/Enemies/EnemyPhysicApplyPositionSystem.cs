using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Enemies;

/// <summary>After the physics step, an enemy is where its body is.</summary>
public sealed class EnemyPhysicApplyPositionSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> enemyMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => enemyMatcher = state.Enemies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var enemies = enemyMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies)
            PositionHelper.ApplyBody(gameState, enemy, filter.Physics[enemy.Index].Body, ref filter.Positions[enemy.Index]);
    }

    public sealed class Filter
    {
        public PositionComponent[] Positions = null!;
        public PhysicComponent[] Physics = null!;
    }
}
