using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;

namespace Kalvo.Engine.Game.Systems.Players;

/// <summary>The further volleys of a hero wait while it moves.</summary>
public sealed class PlayerMultiShootSystem : MultishootSystem
{
    protected override ITable<MultishootComponent> TableOf(GameState gameState) => gameState.Players.MultiShot;

    protected override bool IsWaiting(GameState gameState, EntityId hero) =>
        gameState.Players.MoveIntent.Contains(hero) || gameState.Players.Dies.Contains(hero);

    protected override void Fire(GameState gameState, EntityId hero, ref MultishootComponent multishot)
    {
        FireBullets(gameState, gameState.Players.Positions[hero], ref multishot, multishot.AfterDeathAbility);
        multishot.Definition.Aimed = AttackFocusType.Aimed;
    }
}
