using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Physics;
using Kalvo.Engine.Outputs;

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
        {
            var position = gameState.Physics.GetBody(filter.Physics[enemy.Index].Body).Position.ToPoint2F();
            if (position == filter.Positions[enemy.Index].Position) continue;

            filter.Positions[enemy.Index].Position = position;
            if (gameState.Output.IsGenerate) Report(gameState, enemy, position);
        }
    }

    internal static void Report(GameState state, EntityId enemy, Point2F position)
    {
        var output = state.Output.Enqueue<MoveOutput>();
        (output.UniqueId, output.Position) = (enemy, position);
    }

    public sealed class Filter
    {
        public PositionComponent[] Positions = null!;
        public PhysicComponent[] Physics = null!;
    }
}

/// <summary>An enemy's push lasts one step: its behaviour pushes anew in every tick.</summary>
public sealed class EnemyStopLinearVelocitySystem : ISystem, ISystemInitialize
{
    Matcher<Filter> enemyMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => enemyMatcher = state.Enemies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var enemies = enemyMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies) gameState.Physics.SetLinearVelocity(filter.Physics[enemy.Index].Body, Point2F.Zero);
    }

    public sealed class Filter
    {
        public PhysicComponent[] Physics = null!;
    }
}

/// <summary>Tells where the enemies are that were put somewhere and not moved by physics.</summary>
public sealed class EnemyInvalidPositionSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> enemyMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => enemyMatcher = state.Enemies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        if (!gameState.Output.IsGenerate) return;

        using var enemies = enemyMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies) EnemyPhysicApplyPositionSystem.Report(gameState, enemy, filter.Positions[enemy.Index].Position);
        gameState.Enemies.InvalidPositions.DeleteAll();
    }

    public sealed class Filter
    {
        public PositionComponent[] Positions = null!;
        public InvalidPositionComponent[] Marks = null!;
    }
}
