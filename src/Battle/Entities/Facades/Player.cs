using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Weapons;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Entities;

/// <summary>
/// One hero of a battle: its weapon, its timing and its shots. Nothing is kept here; everything is read from the hero's
/// components and from the battle's descriptions.
/// </summary>
public static partial class Player
{
    public static PlayerIndex PlayerIndex(GameState gameState, EntityId player) => gameState.Players.Players[player].PlayerIndex;

    public static Weapon Weapon(GameState gameState, EntityId player) => gameState.Players.Weapons[player].Weapon;

    public static WeaponDescription WeaponDescription(GameState gameState, EntityId player) =>
        gameState.DescriptionsProvider.GetWeapon(Weapon(gameState, player).Id)!;

    public static WeaponLevelDescription WeaponLevelDescription(GameState gameState, EntityId player) =>
        WeaponDescription(gameState, player).Levels[Weapon(gameState, player).Level];

    /// <summary>The base damage per second of a weapon of this rarity and level.</summary>
    public static int WeaponDPS(GameState gameState, EntityId player) =>
        gameState.DescriptionsProvider.GetWeaponAttack(WeaponDescription(gameState, player).Rarity)!.Levels[Weapon(gameState, player).Level].BaseDps;

    public static float WeaponBulletDistancePerSecond(GameState gameState, EntityId player) =>
        gameState.DescriptionsProvider.GetBullet(WeaponLevelDescription(gameState, player).BulletId)!.MoveDistancePerSecond;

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

    /// <summary>What one shot's worth of weapon time deals, before any ability.</summary>
    public static int DamageWithoutAbilities(GameState gameState, EntityId player)
    {
        var damagePerSecond = WeaponDPS(gameState, player) + AttackInfo(gameState, player).IncreaseDamage;
        return (int)(WeaponLevelDescription(gameState, player).PerkMod * damagePerSecond
            * WeaponDescription(gameState, player).DelayAttackTicks / gameState.DescriptionsProvider.Constants.TicksPerSecond);
    }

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

        return new GenerateDamageInfo
        {
            HeadShootPercent = constants.PlayerHeadShootPercent * abilities.Count(PlayerPassiveAbility.HeadShot),
            CriticalChange = criticalChance,
            CriticalDamagePercent = criticalDamage,
            KillWhenHpLessPercent = level.KillWhenHpLessPercent,
            Abilities = GetElements(abilities),
            Damage = damage,
            PureDamage = pure,
            Kind = DamageKind.Ranged,
            IncreaseDamageToGround = info.IncreaseDamageToGround,
            IncreaseDamageToMelee = info.IncreaseDamageToMelee,
            IncreaseDamageToFly = info.IncreaseDamageToFly,
            IncreaseDamageToRanged = info.IncreaseDamageToRanged,
        };
    }

    /// <summary>Fires one shot, with all its extra directions, at where the enemy stands.</summary>
    public static void AttackEnemy(GameState gameState, EntityId player, EntityId target, GenerateDamageInfo damage)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        var abilities = gameState.Players.Abilities[player];
        var weapon = WeaponDescription(gameState, player);
        var level = WeaponLevelDescription(gameState, player);
        var bullet = gameState.DescriptionsProvider.GetBullet(level.BulletId)!;
        Point2F from = gameState.Players.Positions[player].Position, to = gameState.Enemies.Positions[target].Position;
        var ricochet = weapon.Ricochet + abilities.Count(PlayerPassiveAbility.Ricochet);

        var definition = new BulletDef
        {
            Attacker = player,
            AttackerActorType = ActorType.Player,
            BulletId = bullet.Id,
            Target = target,
            StartPosition = from,
            ExactTargetPosition = to,
            Radius = bullet.Radius,
            DamageRadius = bullet.DamageRadius,
            BouncyWalls = weapon.BouncyWalls + abilities.Count(PlayerPassiveAbility.BouncyWall),
            Piercing = weapon.Piercing + abilities.Count(PlayerPassiveAbility.Piercing),
            Ricochet = ricochet,
            RicochetLeft = ricochet >= 1 ? constants.RicochetNumber : 0,
            HolyTouch = abilities.Count(PlayerPassiveAbility.HolyTouch),
            MoveAbility = MoveAbility.MoveThroughWater,
            DistancePerSecond = bullet.MoveDistancePerSecond,
            Weight = weapon.Weight,
            Damage = damage,
            Aimed = weapon.Aimed,
            BulletReturn = GetReturn(weapon, level),
        };
        var directions = new WeaponAbility
        {
            MultiShot = weapon.Ability.MultiShot + abilities.Count(PlayerPassiveAbility.MultiShot),
            Front = weapon.Ability.Front + abilities.Count(PlayerPassiveAbility.FrontShot),
            Back = weapon.Ability.Back + abilities.Count(PlayerPassiveAbility.BackShot),
            Sides = weapon.Ability.Sides + abilities.Count(PlayerPassiveAbility.SideShot),
            FrontDiagonals = weapon.Ability.FrontDiagonals + abilities.Count(PlayerPassiveAbility.FrontDiagonalShot),
            BackDiagonals = weapon.Ability.BackDiagonals + abilities.Count(PlayerPassiveAbility.BackDiagonalShot),
        };
        var holyBullet = new BulletAfterDeath
        {
            BulletId = constants.HolyBulletId,
            Damage = (int)(constants.HolyAbilityDamagePercent * damage.PureDamage),
            Exist = true,
            WeaponAbility = new WeaponAbility { Sides = 1 },
        };

        gameState.Bullets.Attack(definition, directions, definition.HolyTouch > 0 ? holyBullet : default);
        gameState.Output.ReportShot(from, to);
    }

    internal static ReturnBullet GetReturn(WeaponDescription weapon, WeaponLevelDescription level) =>
        weapon.ReturnBullet ? new ReturnBullet { NeedReturn = true, DamagePercent = level.DamageWhenBulletBackPercent } : default;

    /// <summary>Tells the views the line of a shot just fired.</summary>
    internal static void ReportShot(this GameOutput gate, Point2F from, Point2F to)
    {
        if (!gate.IsGenerate) return;

        var output = gate.Enqueue<BulletTargetOutput>();
        (output.From, output.To) = (from, to);
    }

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
        if (abilities.Count(PlayerPassiveAbility.Fire) > 0) elements |= DamageAbility.Fire;
        if (abilities.Count(PlayerPassiveAbility.Freeze) > 0) elements |= DamageAbility.Freeze;
        if (abilities.Count(PlayerPassiveAbility.Poison) > 0) elements |= DamageAbility.Poison;
        if (abilities.Count(PlayerPassiveAbility.Lightning) > 0) elements |= DamageAbility.Lightning;
        return elements;
    }
}
