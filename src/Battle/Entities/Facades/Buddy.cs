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

    public static WeaponDescription WeaponDescription(GameState gameState, EntityId buddy) => Arms(gameState, buddy).Description;

    public static int WeaponDelayTicksToAttack(GameState gameState, EntityId buddy) => WeaponDescription(gameState, buddy).DelayAttackTicks;

    public static int WeaponDelayTicksToAttackWithoutAbilities(GameState gameState, EntityId buddy) => WeaponDelayTicksToAttack(gameState, buddy);

    public static float WeaponBulletDistancePerSecond(GameState gameState, EntityId buddy) => Arms(gameState, buddy).Bullet.MoveDistancePerSecond;

    /// <inheritdoc cref="Armament.BaseDps"/>
    public static int WeaponDamage(GameState gameState, EntityId buddy) => Arms(gameState, buddy).BaseDps;

    public static int BuddyDamage(GameState gameState) => gameState.DescriptionsProvider.Constants.BuddyDamage;

    public static AttackInfo AttackInfo(GameState gameState, EntityId buddy) => gameState.Buddies.AttackInfos[buddy].AttackInfo;

    /// <summary>The damage of one shot; a buddy's shots carry no element.</summary>
    public static GenerateDamageInfo GenerateDamage(GameState gameState, EntityId buddy, in PlayerAbilitiesComponent owner)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        var arms = Arms(gameState, buddy);
        var info = AttackInfo(gameState, buddy);
        var criticalBoosts = owner.Count(PlayerPassiveAbility.SpiritCriticalBoost);

        var pure = arms.DamagePerShot(info.IncreaseDamage + BuddyDamage(gameState));
        var damage = pure + (int)(info.IncreaseDamagePercent * pure);
        damage += (int)(owner.Count(PlayerPassiveAbility.SpiritAttackBoost) * constants.SpiritAttackBoostPercent * damage);
        damage = (int)(damage - owner.Count(PlayerPassiveAbility.SpiritMultiShot) * constants.SpiritMultishootDecreaseDamage * damage);

        return arms.ToDamage(damage, pure, info) with
        {
            CriticalChange = info.IncreaseCriticalDamageChancePercent + (constants.BuddyCriticalChance + arms.Level.IncreaseCriticalDamageChancePercent)
                + criticalBoosts * constants.SpiritCriticalChancePercent,
            CriticalDamagePercent = info.IncreaseCriticalDamagePercent + (constants.BuddyCriticalDamagePercent + arms.Level.IncreaseCriticalDamagePercent)
                + criticalBoosts * constants.SpiritCriticalBoostPercent,
        };
    }

    /// <summary>Fires one shot, critical by its chance. A buddy's bullets never bounce off walls, even if its weapon's data says so.</summary>
    public static void AttackEnemy(GameState gameState, EntityId buddy, EntityId target)
    {
        var owner = gameState.Players.Abilities[BuddyComponent(gameState, buddy).Owner];
        var arms = Arms(gameState, buddy);
        var aim = new Aim(buddy, ActorType.Buddy, target, gameState.Buddies.Positions[buddy].Position, gameState.Enemies.Positions[target].Position);

        var damage = GenerateDamage(gameState, buddy, owner);
        damage.IsCritical = gameState.Random.NextBool(damage.CriticalChange);

        var directions = arms.Description.Ability;
        directions.MultiShot += owner.Count(PlayerPassiveAbility.SpiritMultiShot);
        directions.Front += owner.Count(PlayerPassiveAbility.SpiritFrontArrow);
        directions.FrontDiagonals += owner.Count(PlayerPassiveAbility.SpiritDiagonalFront);

        gameState.Bullets.Attack(arms.ToShot(aim, damage), directions, default);
        gameState.Output.ReportShot(aim.From, aim.To);
    }

    static Armament Arms(GameState gameState, EntityId buddy) => new(gameState.DescriptionsProvider, Weapon(gameState, buddy));
}
