using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Players;

/// <summary>Gives the heroes of one query the best target there is.</summary>
public abstract class FindEnemyTargetSystem<THeroes> : ISystem, ISystemInitialize where THeroes : class, new()
{
    Matcher<THeroes> heroMatcher = null!;
    Matcher<TargetableEnemies> enemyMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        heroMatcher = state.Players.CreateMatcher<THeroes>();
        enemyMatcher = state.Enemies.CreateMatcher<TargetableEnemies>();
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var heroes = heroMatcher.Select(gameState);
        if (heroes.Count == 0)
            return;

        using var enemies = enemyMatcher.Select(gameState, out var filter);
        FindTargetHelper.FindPlayerTarget(heroes.Entities, enemies.Entities, gameState.Players.Positions.RawComponents, filter.Positions, gameState);
    }
}

/// <summary>A moving hero chooses anew in every tick.</summary>
public sealed class FindEnemyTargetOnMoveSystem : FindEnemyTargetSystem<FindEnemyTargetOnMoveSystem.PlayerFilter>
{
    [Exclude(typeof(DieComponent))]
    public sealed class PlayerFilter
    {
        public PositionComponent[] Positions = null!;
        public MoveIntentComponent[] MoveIntents = null!;
    }
}

/// <summary>A standing hero gets a target when it has none, and then keeps it, even if another enemy comes nearer.</summary>
public sealed class FindEnemyTargetOnEnemyDieSystem : FindEnemyTargetSystem<FindEnemyTargetOnEnemyDieSystem.PlayerFilter>
{
    [Exclude(typeof(DieComponent))]
    [Exclude(typeof(MoveIntentComponent))]
    [Exclude(typeof(PlayerStopAttackComponent))]
    [Exclude(typeof(TargetComponent))]
    public sealed class PlayerFilter
    {
        public PositionComponent[] Positions = null!;
    }
}
