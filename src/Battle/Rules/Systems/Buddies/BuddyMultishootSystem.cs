using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;

namespace Kalvo.Engine.Game.Systems.Buddies;

/// <summary>The further volleys of a buddy leave nothing behind where they end.</summary>
public sealed class BuddyMultishootSystem : MultishootSystem
{
    protected override ITable<MultishootComponent> TableOf(GameState gameState) => gameState.Buddies.Multishoot;

    protected override void Fire(GameState gameState, EntityId buddy, ref MultishootComponent multishot) =>
        FireBullets(gameState, gameState.Buddies.Positions[buddy], ref multishot, leftBehind: default);
}
