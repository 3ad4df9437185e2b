using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Enemies;

public sealed class EnemyMultishootSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> enemyMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => enemyMatcher = state.Enemies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var enemies = enemyMatcher.Select(gameState);
        foreach (var enemy in enemies)
            MultishootHelper.Run(gameState, gameState.Enemies.Multishoot, enemy, gameState.Enemies.Positions[enemy].Position);
    }

    public sealed class Filter
    {
        public MultishootComponent[] Multishots = null!;
    }
}
