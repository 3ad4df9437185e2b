using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Enemies;

/// <summary>Tells in every tick which enemies burn, are poisoned or frozen.</summary>
public sealed class EnemyWeaknessStateSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> enemyMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => enemyMatcher = state.Enemies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        if (!gameState.Output.IsGenerate)
            return;

        using var enemies = enemyMatcher.Select(gameState);
        foreach (var enemy in enemies)
        {
            var weakness = (Weakness)0;
            if (gameState.Enemies.FireDamage.Contains(enemy))
                weakness |= Weakness.Fire;
            if (gameState.Enemies.PoisonDamage.Contains(enemy))
                weakness |= Weakness.Poison;
            if (gameState.Enemies.Freeze.Contains(enemy))
                weakness |= Weakness.Freeze;

            var output = gameState.Output.Enqueue<EnemyWeaknessStateOutput>();
            output.Enemy = enemy;
            output.Weakness = weakness;
        }
    }

    [Exclude(typeof(DieComponent))]
    public sealed class Filter;
}
