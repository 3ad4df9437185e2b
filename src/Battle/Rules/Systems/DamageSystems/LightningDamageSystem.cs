using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.DamageSystems;

/// <summary>A strike hits the enemy and all that stand near it, once.</summary>
public sealed class LightningDamageSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var strikes = gameState.Enemies.LightningDamage;
        using var struck = strikes.Owners(gameState);
        foreach (var enemy in struck)
        {
            var damage = strikes[enemy].Damage;
            StatusHelper.Hurt(gameState, enemy, DamageAbility.Lightning, damage);

            using var near = gameState.BorrowList();
            GetNearEnemies(near.Entities, enemy, gameState);
            foreach (var other in near)
                StatusHelper.Hurt(gameState, other, DamageAbility.Lightning, damage, parent: enemy);
        }

        strikes.DeleteAll();
    }

    public static void GetNearEnemies(EntityList result, EntityId struck, GameState gameState)
    {
        var reach = gameState.DescriptionsProvider.Constants.LightningDistance;
        var positions = gameState.Enemies.Positions.RawComponents;
        foreach (var enemy in gameState.Enemies)
            if (enemy != struck && !gameState.Enemies.IgnoreToExit.Contains(enemy)
                && MathHelpers.Distance(positions[struck.Index].Position, positions[enemy.Index].Position) <= reach)
                result.Add(enemy);
    }
}
