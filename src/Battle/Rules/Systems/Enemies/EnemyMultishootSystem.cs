using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;

namespace Kalvo.Engine.Game.Systems.Enemies;

/// <summary>The further volleys of an enemy leave nothing behind where they end.</summary>
public sealed class EnemyMultishootSystem : MultishootSystem
{
    protected override ITable<MultishootComponent> TableOf(GameState gameState) => gameState.Enemies.Multishoot;

    protected override void Fire(GameState gameState, EntityId enemy, ref MultishootComponent multishot) =>
        FireBullets(gameState, gameState.Enemies.Positions[enemy], ref multishot, leftBehind: default);
}
