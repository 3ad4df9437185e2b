using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Weapons;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Entities;

/// <summary>
/// One hero of a battle: its weapon, its timing and its shots. Nothing is kept here; everything is read from the hero's
/// components and from the battle's descriptions.
/// </summary>
public static partial class Player
{
    public static PlayerIndex PlayerIndex(GameState gameState, EntityId player) => gameState.Players.Players[player].PlayerIndex;

    public static Weapon Weapon(GameState gameState, EntityId player) => gameState.Players.Weapons[player].Weapon;

    public static WeaponDescription WeaponDescription(GameState gameState, EntityId player) => Arms(gameState, player).Description;

    public static WeaponLevelDescription WeaponLevelDescription(GameState gameState, EntityId player) => Arms(gameState, player).Level;

    /// <inheritdoc cref="Armament.BaseDps"/>
    public static int WeaponDPS(GameState gameState, EntityId player) => Arms(gameState, player).BaseDps;

    public static float WeaponBulletDistancePerSecond(GameState gameState, EntityId player) => Arms(gameState, player).Bullet.MoveDistancePerSecond;

    public static int WeaponDelayTicksToAttackWithoutAbilities(GameState gameState, EntityId player) =>
        WeaponDescription(gameState, player).DelayAttackTicks;

    public static int WeaponFirstDelayTicksToAttackWithoutAbilities(GameState gameState, EntityId player) =>
        WeaponDescription(gameState, player).DelayFirstAttackTicks;

    /// <summary>The ticks between two shots. The boost at the start of a level is a factor: 0.7 is faster.</summary>
    public static int WeaponDelayTicksToAttack(GameState gameState, EntityId player)
    {
        var ticks = WeaponDelayTicksToAttackWithoutAbilities(gameState, player) - SpeedBoostTicks(gameState, player);
        var multiShots = gameState.Players.Abilities[player].Count(PlayerPassiveAbility.MultiShot);
        ticks += (int)(gameState.DescriptionsProvider.Constants.MultiShotDecreaseAttackSpeedPercent * multiShots * ticks);
        return gameState.Players.IncreaseAttackSpeed.Contains(player)
            ? (int)(WeaponLevelDescription(gameState, player).IncreaseAttackSpeedAtStartForTimePercent * ticks)
            : ticks;
    }

    /// <summary>The ticks before the first shot at a new target.</summary>
    public static int WeaponFirstDelayTicksToAttack(GameState gameState, EntityId player) =>
        WeaponFirstDelayTicksToAttackWithoutAbilities(gameState, player) - SpeedBoostTicks(gameState, player);

    public static int PlayerDamage(GameState gameState) => gameState.DescriptionsProvider.Constants.PlayerDamage;

    public static AttackInfo AttackInfo(GameState gameState, EntityId player) => gameState.Players.AttackInfos[player].AttackInfo;

    public static DefenseInfo DefenseInfo(GameState gameState, EntityId player) => gameState.Players.DefenseInfos[player].DefenseInfo;

    public static PlayerInfo PlayerInfo(GameState gameState, EntityId player) => gameState.Players.PlayerInfos[player].PlayerInfo;

    /// <summary>The damage of one shot before any ability: what the weapon deals in the time between two shots.</summary>
    public static int DamageWithoutAbilities(GameState gameState, EntityId player) =>
        Arms(gameState, player).DamagePerShot(AttackInfo(gameState, player).IncreaseDamage);

    /// <summary>The damage of one shot. It carries chances only: whether it is critical is decided when it is fired.</summary>
    public static GenerateDamageInfo GenerateDamage(GameState gameState, EntityId player)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        var abilities = gameState.Players.Abilities[player];
        var level = WeaponLevelDescription(gameState, player);
        var info = AttackInfo(gameState, player);
        int criticalMajor = abilities.Count(PlayerPassiveAbility.CriticalMajor), criticalMinor = abilities.Count(PlayerPassiveAbility.CriticalMinor);

        var criticalChance = info.IncreaseCriticalDamageChancePercent + (level.IncreaseCriticalDamageChancePercent
            + (constants.PlayerCriticalChance + criticalMajor * constants.PlayerMajorCriticalChance + criticalMinor * constants.PlayerMinorCriticalChance));
        var criticalDamage = info.IncreaseCriticalDamagePercent + (constants.PlayerCriticalDamagePercent + level.IncreaseCriticalDamagePercent)
            + criticalMajor * constants.PlayerMajorIncreaseCriticalDamagePercent + criticalMinor * constants.PlayerMinorIncreaseCriticalDamagePercent;
        if (abilities.Count(PlayerPassiveAbility.CriticalAfterDamage) > 0 && gameState.Players.IncreaseCritical.Contains(player))
        {
            criticalDamage += constants.IncreaseCritAfterDamage;
            criticalChance += constants.IncreaseCritChanceAfterDamage;
        }

        var pure = DamageWithoutAbilities(gameState, player);
        pure -= (int)(constants.MultiShotDecreaseDamagePercent * abilities.Count(PlayerPassiveAbility.MultiShot) * pure);
        var boost = info.IncreaseDamagePercent + abilities.Count(PlayerPassiveAbility.AttackBoostMajor) * constants.PlayerMajorAttackBoostPercent
            + abilities.Count(PlayerPassiveAbility.AttackBoostMinor) * constants.PlayerMinorAttackBoostPercent;
        var damage = pure + (int)(boost * pure);
        if (abilities.Count(PlayerPassiveAbility.AttackBoostAfterDamage) > 0 && gameState.Players.IncreaseDamage.Contains(player))
            damage += (int)(constants.AttackBoostAfterDamage * damage);

        return Arms(gameState, player).ToDamage(damage, pure, info) with
        {
            HeadShootPercent = constants.PlayerHeadShootPercent * abilities.Count(PlayerPassiveAbility.HeadShot),
            CriticalChange = criticalChance,
            CriticalDamagePercent = criticalDamage,
            Abilities = GetElements(abilities),
        };
    }

    /// <summary>Fires one shot, with all its extra directions, at where the enemy stands.</summary>
    public static void AttackEnemy(GameState gameState, EntityId player, EntityId target, GenerateDamageInfo damage)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        var abilities = gameState.Players.Abilities[player];
        var arms = Arms(gameState, player);
        var aim = new Aim(player, ActorType.Player, target, gameState.Players.Positions[player].Position, gameState.Enemies.Positions[target].Position);

        var shot = arms.ToShot(aim, damage);
        shot.BouncyWalls = arms.Description.BouncyWalls + abilities.Count(PlayerPassiveAbility.BouncyWall);
        shot.Piercing += abilities.Count(PlayerPassiveAbility.Piercing);
        shot.Ricochet += abilities.Count(PlayerPassiveAbility.Ricochet);
        shot.RicochetLeft = shot.Ricochet >= 1 ? constants.RicochetNumber : 0;
        shot.HolyTouch = abilities.Count(PlayerPassiveAbility.HolyTouch);

        var directions = arms.Description.Ability;
        directions.MultiShot += abilities.Count(PlayerPassiveAbility.MultiShot);
        directions.Front += abilities.Count(PlayerPassiveAbility.FrontShot);
        directions.Back += abilities.Count(PlayerPassiveAbility.BackShot);
        directions.Sides += abilities.Count(PlayerPassiveAbility.SideShot);
        directions.FrontDiagonals += abilities.Count(PlayerPassiveAbility.FrontDiagonalShot);
        directions.BackDiagonals += abilities.Count(PlayerPassiveAbility.BackDiagonalShot);

        gameState.Bullets.Attack(shot, directions, shot.HolyTouch > 0 ? HolyBullets(constants, damage.PureDamage) : default);
        gameState.Output.ReportShot(aim.From, aim.To);
    }

    static Armament Arms(GameState gameState, EntityId player) => new(gameState.DescriptionsProvider, Weapon(gameState, player));

    /// <summary>The two that fly to the sides from where a holy arrow ends.</summary>
    static BulletAfterDeath HolyBullets(ConstantDescription constants, int pureDamage) => new()
    {
        BulletId = constants.HolyBulletId,
        Damage = (int)(constants.HolyAbilityDamagePercent * pureDamage),
        Exist = true,
        WeaponAbility = new WeaponAbility { Sides = 1 },
    };

    static int SpeedBoostTicks(GameState gameState, EntityId player)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        var abilities = gameState.Players.Abilities[player];
        return constants.AttackSpeedBoostMajorTicks * abilities.Count(PlayerPassiveAbility.AttackSpeedBoostMajor)
            + constants.AttackSpeedBoostMinorTicks * abilities.Count(PlayerPassiveAbility.AttackSpeedBoostMinor);
    }

    static DamageAbility GetElements(in PlayerAbilitiesComponent abilities)
    {
        var elements = DamageAbility.Undefined;
        if (abilities.Count(PlayerPassiveAbility.Fire) > 0)
            elements |= DamageAbility.Fire;
        if (abilities.Count(PlayerPassiveAbility.Freeze) > 0)
            elements |= DamageAbility.Freeze;
        if (abilities.Count(PlayerPassiveAbility.Poison) > 0)
            elements |= DamageAbility.Poison;
        if (abilities.Count(PlayerPassiveAbility.Lightning) > 0)
            elements |= DamageAbility.Lightning;
        return elements;
    }
}
