using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Buddies;
using Kalvo.Engine.Descriptions.Weapons;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Buddies;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Entities;

/// <summary>
/// A companion hero that fights beside its owner with a weapon of its own. The owner's spirit perks make it stronger.
/// </summary>
public static class Buddy
{
    public static BuddyComponent BuddyComponent(GameState gameState, EntityId buddy) => gameState.Buddies.Buddies[buddy];

    public static BuddyDescription Description(GameState gameState, EntityId buddy) =>
        gameState.DescriptionsProvider.GetBuddy(BuddyComponent(gameState, buddy).Id)!;

    public static Weapon Weapon(GameState gameState, EntityId buddy) => gameState.Buddies.Weapons[buddy].Weapon;

    public static WeaponDescription WeaponDescription(GameState gameState, EntityId buddy) =>
        gameState.DescriptionsProvider.GetWeapon(Weapon(gameState, buddy).Id)!;

    public static int WeaponDelayTicksToAttack(GameState gameState, EntityId buddy) => WeaponDescription(gameState, buddy).DelayAttackTicks;

    public static int WeaponDelayTicksToAttackWithoutAbilities(GameState gameState, EntityId buddy) => WeaponDelayTicksToAttack(gameState, buddy);

    public static float WeaponBulletDistancePerSecond(GameState gameState, EntityId buddy) =>
        gameState.DescriptionsProvider.GetBullet(WeaponLevel(gameState, buddy).BulletId)!.MoveDistancePerSecond;

    /// <summary>The base damage per second of a weapon of this rarity and level.</summary>
    public static int WeaponDamage(GameState gameState, EntityId buddy) =>
        gameState.DescriptionsProvider.GetWeaponAttack(WeaponDescription(gameState, buddy).Rarity)!.Levels[Weapon(gameState, buddy).Level].BaseDps;

    public static int BuddyDamage(GameState gameState) => gameState.DescriptionsProvider.Constants.BuddyDamage;

    public static AttackInfo AttackInfo(GameState gameState, EntityId buddy) => gameState.Buddies.AttackInfos[buddy].AttackInfo;

    /// <summary>The damage of one shot; a buddy's shots carry no element.</summary>
    public static GenerateDamageInfo GenerateDamage(GameState gameState, EntityId buddy, in PlayerAbilitiesComponent owner)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        var level = WeaponLevel(gameState, buddy);
        var info = AttackInfo(gameState, buddy);
        var criticalBoosts = owner.Count(PlayerPassiveAbility.SpiritCriticalBoost);

        var pure = (int)(level.PerkMod * (info.IncreaseDamage + WeaponDamage(gameState, buddy) + BuddyDamage(gameState))
            * WeaponDescription(gameState, buddy).DelayAttackTicks / constants.TicksPerSecond);
        var damage = pure + (int)(info.IncreaseDamagePercent * pure);
        damage += (int)(owner.Count(PlayerPassiveAbility.SpiritAttackBoost) * constants.SpiritAttackBoostPercent * damage);
        damage = (int)(damage - owner.Count(PlayerPassiveAbility.SpiritMultiShot) * constants.SpiritMultishootDecreaseDamage * damage);

        return new GenerateDamageInfo
        {
            CriticalChange = info.IncreaseCriticalDamageChancePercent + (constants.BuddyCriticalChance + level.IncreaseCriticalDamageChancePercent)
                + criticalBoosts * constants.SpiritCriticalChancePercent,
            CriticalDamagePercent = info.IncreaseCriticalDamagePercent + (constants.BuddyCriticalDamagePercent + level.IncreaseCriticalDamagePercent)
                + criticalBoosts * constants.SpiritCriticalBoostPercent,
            KillWhenHpLessPercent = level.KillWhenHpLessPercent,
            Damage = damage,
            PureDamage = pure,
            Kind = DamageKind.Ranged,
            IncreaseDamageToGround = info.IncreaseDamageToGround,
            IncreaseDamageToMelee = info.IncreaseDamageToMelee,
            IncreaseDamageToFly = info.IncreaseDamageToFly,
            IncreaseDamageToRanged = info.IncreaseDamageToRanged,
        };
    }

    /// <summary>Fires one shot. A buddy's bullets never bounce off walls, whatever its weapon says.</summary>
    public static void AttackEnemy(GameState gameState, EntityId buddy, EntityId target)
    {
        var owner = gameState.Players.Abilities[BuddyComponent(gameState, buddy).Owner];
        var weapon = WeaponDescription(gameState, buddy);
        var level = WeaponLevel(gameState, buddy);
        var bullet = gameState.DescriptionsProvider.GetBullet(level.BulletId)!;
        Point2F from = gameState.Buddies.Positions[buddy].Position, to = gameState.Enemies.Positions[target].Position;

        var damage = GenerateDamage(gameState, buddy, owner);
        damage.IsCritical = gameState.Random.NextFloat() <= damage.CriticalChange;
        var definition = new BulletDef
        {
            Attacker = buddy,
            AttackerActorType = ActorType.Buddy,
            BulletId = bullet.Id,
            Target = target,
            StartPosition = from,
            ExactTargetPosition = to,
            Radius = bullet.Radius,
            DamageRadius = bullet.DamageRadius,
            Piercing = weapon.Piercing,
            Ricochet = weapon.Ricochet,
            MoveAbility = MoveAbility.MoveThroughWater,
            DistancePerSecond = bullet.MoveDistancePerSecond,
            Weight = weapon.Weight,
            Damage = damage,
            Aimed = weapon.Aimed,
            BulletReturn = Player.GetReturn(weapon, level),
        };
        var directions = weapon.Ability;
        directions.MultiShot += owner.Count(PlayerPassiveAbility.SpiritMultiShot);
        directions.Front += owner.Count(PlayerPassiveAbility.SpiritFrontArrow);
        directions.FrontDiagonals += owner.Count(PlayerPassiveAbility.SpiritDiagonalFront);

        gameState.Bullets.Attack(definition, directions, default);
        gameState.Output.ReportShot(from, to);
    }

    static WeaponLevelDescription WeaponLevel(GameState gameState, EntityId buddy) =>
        WeaponDescription(gameState, buddy).Levels[Weapon(gameState, buddy).Level];
}
