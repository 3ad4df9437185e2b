using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Weapons;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Providers;

namespace Kalvo.Engine.Game.Managers;

/// <summary>A weapon at its level with all that the battle's data says of it: what the shots of heroes and of buddies have in common.</summary>
readonly struct Armament(DescriptionsProvider data, Weapon weapon)
{
    public WeaponDescription Description { get; } = data.GetWeapon(weapon.Id) ?? throw new InvalidOperationException($"There is no weapon {weapon.Id}");

    public WeaponLevelDescription Level => Description.Levels[weapon.Level];

    public BulletDescription Bullet => data.RequireBullet(Level.BulletId);

    /// <summary>The base damage per second of a weapon of this rarity and level.</summary>
    public int BaseDps => data.GetWeaponAttack(Description.Rarity) is { } attack
        ? attack.Levels[weapon.Level].BaseDps
        : throw new InvalidOperationException($"There is no base damage for weapons of the rarity {Description.Rarity}");

    /// <summary>The damage of one shot: the base damage per second plus <paramref name="extraDps"/>, for the time between two shots.</summary>
    public int DamagePerShot(int extraDps) => (int)(Level.PerkMod * (BaseDps + extraDps) * Description.DelayAttackTicks / data.Constants.TicksPerSecond);

    /// <summary>The damage of a shot, without its chances and elements.</summary>
    public GenerateDamageInfo ToDamage(int damage, int pureDamage, in AttackInfo bonuses) => new()
    {
        Damage = damage,
        PureDamage = pureDamage,
        Kind = DamageKind.Ranged,
        KillWhenHpLessPercent = Level.KillWhenHpLessPercent,
        IncreaseDamageToGround = bonuses.IncreaseDamageToGround,
        IncreaseDamageToMelee = bonuses.IncreaseDamageToMelee,
        IncreaseDamageToFly = bonuses.IncreaseDamageToFly,
        IncreaseDamageToRanged = bonuses.IncreaseDamageToRanged,
    };

    /// <summary>The shot before any perk. It doesn't bounce off walls yet: only a hero's shots do, and <c>Player</c> adds that.</summary>
    public BulletDef ToShot(in Aim aim, in GenerateDamageInfo damage) => aim.ToShot(Bullet, damage) with
    {
        Piercing = Description.Piercing,
        Ricochet = Description.Ricochet,
        MoveAbility = MoveAbility.MoveThroughWater,
        DistancePerSecond = Bullet.MoveDistancePerSecond,
        Weight = Description.Weight,
        Aimed = Description.Aimed,
        BulletReturn = Description.ReturnBullet ? new ReturnBullet { NeedReturn = true, DamagePercent = Level.DamageWhenBulletBackPercent } : default,
    };
}
