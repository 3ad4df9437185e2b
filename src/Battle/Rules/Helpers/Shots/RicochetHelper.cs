using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>Lets a hero's arrow jump from the enemy it hit to another one, as a new and weaker arrow.</summary>
public static class RicochetHelper
{
    /// <param name="enemies">a scratch list</param>
    /// <param name="exclude">the enemy just hit</param>
    public static bool FindAndAttackEnemy(GameState gameState, EntityList enemies, ref BulletComponent bulletComponent, EntityId exclude)
    {
        if (bulletComponent.RicochetLeft <= 0 || !gameState.Players.Contains(bulletComponent.Attacker))
            return false;

        var next = FindNearestEnemy(gameState, enemies, exclude, bulletComponent.RicochetedEnemy);
        if (next == EntityId.Empty)
            return false;

        // The arrow that hit is weakened as well.
        GetNewDamage(gameState, ref bulletComponent.Damage);
        bulletComponent.RicochetLeft--;

        var bullet = gameState.DescriptionsProvider.GetBullet(bulletComponent.BulletId)!;
        var weapon = Player.WeaponDescription(gameState, bulletComponent.Attacker);
        var target = gameState.Enemies.Positions[next].Position;
        var definition = new BulletDef
        {
            Attacker = bulletComponent.Attacker,
            AttackerActorType = ActorType.Player,
            BulletId = bulletComponent.BulletId,
            Target = next,
            StartPosition = gameState.Enemies.Positions[exclude].Position,
            TargetPosition = target,
            ExactTargetPosition = target,
            Radius = bullet.Radius,
            DamageRadius = bullet.DamageRadius,
            Ricochet = 1,
            RicochetLeft = bulletComponent.RicochetLeft,
            RicochetedEnemy = exclude,
            MoveAbility = MoveAbility.MoveThroughWater,
            DistancePerSecond = bulletComponent.DistancePerSecond,
            Weight = weapon.Weight,
            Aimed = weapon.Aimed,
            Damage = bulletComponent.Damage,
            IgnoreBody = gameState.Enemies.Physics[exclude].Body.Index,
            IgnoreBullet = true,
        };
        gameState.Bullets.Attack(definition, default, bullet.Type);
        return true;
    }

    /// <summary>The nearest within reach and in sight, else the nearest within reach; never the one the last jump came from.</summary>
    public static EntityId FindNearestEnemy(GameState state, EntityList enemies, EntityId enemyFrom, EntityId previousEnemy)
    {
        GetEnemiesEntityList(state, enemies, enemyFrom, previousEnemy);
        var sorted = state.Pool.PopRawList<FindTargetHelper.SortEnemiesStruct>(enemies.Count);
        FindTargetHelper.SortEnemiesByDistance(state, enemies, state.Enemies.Positions[enemyFrom].Position,
            state.DescriptionsProvider.Constants.RicochetRadius, state.Enemies.Positions.RawComponents, sorted);
        var next = FindTargetHelper.FirstInSight(sorted).Id;
        state.Pool.PushRawList(sorted);
        return next;
    }

    public static void GetEnemiesEntityList(GameState state, EntityList enemiesEntities, EntityId exclude, EntityId previousEnemy)
    {
        foreach (var enemy in state.Enemies)
            if (enemy != exclude && enemy != previousEnemy && !state.Enemies.IgnoreTargets.Contains(enemy))
                enemiesEntities.Add(enemy);
    }

    public static void GetNewDamage(GameState state, ref GenerateDamageInfo oldInfo) =>
        oldInfo.Damage = (int)(oldInfo.Damage - state.DescriptionsProvider.Constants.RicochetDamageDecrease * oldInfo.Damage);
}
