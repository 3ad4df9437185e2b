using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Players;

/// <summary>A moving hero chooses anew in every tick.</summary>
public sealed class FindEnemyTargetOnMoveSystem : ISystem, ISystemInitialize
{
    Matcher<PlayerFilter> movingHeroMatcher = null!;
    Matcher<TargetableEnemies> enemyMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        movingHeroMatcher = state.Players.CreateMatcher<PlayerFilter>();
        enemyMatcher = state.Enemies.CreateMatcher<TargetableEnemies>();
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var heroes = movingHeroMatcher.Select(gameState, out var heroFilter);
        if (heroes.Count == 0) return;

        using var enemies = enemyMatcher.Select(gameState, out var enemyFilter);
        FindTargetHelper.FindPlayerTarget(heroes.Entities, enemies.Entities, heroFilter.Positions, enemyFilter.Positions, gameState);
    }

    [Exclude(typeof(DieComponent))]
    public sealed class PlayerFilter
    {
        public PositionComponent[] Positions = null!;
        public MoveIntentComponent[] MoveIntents = null!;
    }
}

/// <summary>A standing hero gets a target when it has none, and then keeps it, even if another enemy comes nearer.</summary>
public sealed class FindEnemyTargetOnEnemyDieSystem : ISystem, ISystemInitialize
{
    Matcher<PlayerFilter> idleHeroMatcher = null!;
    Matcher<TargetableEnemies> enemyMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        idleHeroMatcher = state.Players.CreateMatcher<PlayerFilter>();
        enemyMatcher = state.Enemies.CreateMatcher<TargetableEnemies>();
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var heroes = idleHeroMatcher.Select(gameState, out var heroFilter);
        if (heroes.Count == 0) return;

        using var enemies = enemyMatcher.Select(gameState, out var enemyFilter);
        FindTargetHelper.FindPlayerTarget(heroes.Entities, enemies.Entities, heroFilter.Positions, enemyFilter.Positions, gameState);
    }

    [Exclude(typeof(DieComponent))]
    [Exclude(typeof(MoveIntentComponent))]
    [Exclude(typeof(PlayerStopAttackComponent))]
    [Exclude(typeof(TargetComponent))]
    public sealed class PlayerFilter
    {
        public PositionComponent[] Positions = null!;
    }
}

/// <summary>The enemies that heroes can aim at and that their auras reach.</summary>
[Exclude(typeof(EnemyIgnoreTargetComponent))]
public sealed class TargetableEnemies
{
    public PositionComponent[] Positions = null!;
}
