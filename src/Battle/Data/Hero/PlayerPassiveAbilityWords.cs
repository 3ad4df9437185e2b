/*
 * Names the bits of a player's passive abilities, split over two int-backed flag enums. Members of
 * one enum combine with | and are tested with &. The same number means different things in each: 1
 * << 9 is Piercing in the low word but HeadShot in the high one, so a word must be read with its
 * own enum.
 */
namespace Kalvo.Engine.Descriptions;

/// <summary>The low word of a <see cref="PlayerPassiveAbility"/>.</summary>
[Flags]
public enum PlayerPassiveAbility0
{
    AttackBoostMajor = 1 << 0,
    AttackBoostMinor = 1 << 1,
    AttackSpeedBoostMajor = 1 << 2,
    AttackSpeedBoostMinor = 1 << 3,
    HpBoost = 1 << 4,
    StrongHeart = 1 << 5,
    BloodThirst = 1 << 6,
    CriticalMinor = 1 << 7,
    CriticalMajor = 1 << 8,
    Piercing = 1 << 9,
    BouncyWall = 1 << 10,
    Ricochet = 1 << 11,
    MultiShot = 1 << 12,
    FrontShot = 1 << 13,
    BackShot = 1 << 14,
    SideShot = 1 << 15,
    FrontDiagonalShot = 1 << 16,
    BackDiagonalShot = 1 << 17,
    FreezeSword = 1 << 18,
    PoisonSword = 1 << 19,
    FireSword = 1 << 20,
    LightningSword = 1 << 21,
    FreezeCircle = 1 << 22,
    PoisonCircle = 1 << 23,
    FireCircle = 1 << 24,
    LightningCircle = 1 << 25,
    Fire = 1 << 26,
    Lightning = 1 << 27,
    Freeze = 1 << 28,
    /// <summary>
    /// Bit 29 is the highest named here. An int shift uses only the low five bits of its count, so
    /// 1 &lt;&lt; 32 would equal AttackBoostMajor again.
    /// </summary>
    Poison = 1 << 29,
}

/// <summary>The high word of a <see cref="PlayerPassiveAbility"/>.</summary>
[Flags]
public enum PlayerPassiveAbility1
{
    /// <summary>
    /// Named bits start at 1 here, so the lowest value is 2.
    /// </summary>
    HolyTouch = 1 << 1,
    HolyDeath = 1 << 2,
    DeathBomb = 1 << 3,
    Shield = 1 << 4,
    MoveThroughWalls = 1 << 5,
    MoveThroughWater = 1 << 6,
    ImmortalStar = 1 << 7,
    SlowProjectile = 1 << 8,
    HeadShot = 1 << 9,
    Dodge = 1 << 10,
    ExtraLife = 1 << 11,
    Wingman = 1 << 12,
    SpiritAttackBoost = 1 << 13,
    SpiritAttackSpeedBoost = 1 << 14,
    SpiritFrontArrow = 1 << 15,
    SpiritCriticalBoost = 1 << 16,
    SpiritMultiShot = 1 << 17,
    SpiritDiagonalFront = 1 << 18,
    AttackBoostAfterDamage = 1 << 19,
    CriticalBoostAfterDamage = 1 << 20,
    ImmortalOnStart = 1 << 21,
    ImmortalAfterDamage = 1 << 22,
    DestroyingShoot = 1 << 23,
    SpeedOfTheWing = 1 << 24,
    IncreaseCoins = 1 << 25,
    IncreaseExperience = 1 << 26,
}
