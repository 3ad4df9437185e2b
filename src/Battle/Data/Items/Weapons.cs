/*
 * Holds the static data of weapons in two tables. WeaponDescription gives the traits that stay the
 * same at every level, such as delays and extra shots, and its level records give what changes.
 * Base damage is kept apart in WeaponAttackDescription, one table per rarity, and PerkMod of the
 * weapon's level multiplies it. Shared equipment code reads weapons through IEquipmentDescription
 * and their health bonuses through IHealthModifier.
 */
using Kalvo.Engine.Utils;

namespace Kalvo.Engine.Descriptions.Weapons;

public enum WeaponType { Undefined = 0, Bow = 1, Boomerang = 2, Knife = 3, Axe = 4 }

[Serializable]
public sealed class WeaponDescription : IEquipmentDescription
{
    public int Id;
    public WeaponType Type;
    public WeaponAbility Ability;
    public AttackFocusType Aimed;

    /// <summary>Also chooses the <see cref="WeaponAttackDescription"/> with the base damage.</summary>
    public RarityKind Rarity;
    public float SizeRadius;

    /// <summary>How hard its bullets push.</summary>
    public float Weight;
    public int DelayFirstAttackTicks;
    /// <summary>
    /// Counted in ticks, so a multiplier of 0.7 turns a delay of 30 into 21.
    /// </summary>
    public int DelayAttackTicks;

    /// <summary>The bullets fly back to the shooter.</summary>
    public bool ReturnBullet;
    public WeaponLevelDescription[] Levels = null!;

    /// <summary>The value that the talent of this name raises.</summary>
    public SpecificationsType MainSpecification;
    /// <summary>
    /// Belongs to the weapon itself, so it is the same at each level, as are the two fields below.
    /// </summary>
    public int Piercing;
    public int Ricochet;
    public int BouncyWalls;
    public string? DropView;

    int IEquipmentDescription.Id => Id;
    RarityKind IEquipmentDescription.Rarity => Rarity;
    /// <summary>
    /// Compiles through array covariance, which works for reference types only; turning the level
    /// record into a struct would break it.
    /// </summary>
    IReadOnlyList<IEquipmentLevel> IEquipmentDescription.Levels => Levels;
}

[Serializable]
public sealed class WeaponLevelDescription : IEquipmentLevel, IHealthModifier
{
    /// <summary>
    /// The bullet is chosen per level, so an upgrade can change what the weapon fires.
    /// </summary>
    public int BulletId;

    /// <summary>Multiplies the delay between attacks: 0.7 is faster.</summary>
    public float IncreaseAttackSpeedAtStartForTimePercent;
    /// <summary>
    /// The same flags as on armor; they combine, so LightningDamageNearby with FlameDamageNearby is
    /// 1 + 8 = 9.
    /// </summary>
    [StatsField] public ArmorAbilities Abilities;
    [StatsField, SortOrder(1)] public float IncreaseAttackDamagePercent;
    [StatsField] public float IncreaseAttackSpeedAtStartForTimeTicks;
    [StatsField] public float KillWhenHpLessPercent;
    [StatsField] public float DamageWhenBulletBackPercent;
    [StatsField] public float DodgeRarityPercent;
    [StatsField] public float DecreaseDamageFromProjectilesPercent;
    [StatsField] public float DecreaseDamageFromCollisionPercent;
    [StatsField] public float DecreaseDamagePercent;
    [StatsField] public int IncreaseMaxHp;
    [StatsField] public float IncreaseMaxHpPercent;
    [StatsField] public float IncreaseHpRecoveryFromHeartsPercent;
    [StatsField] public float IncreaseMoreCoinsPercent;
    [StatsField] public float IncreaseAttackSpeedPercent;
    [StatsField] public float IncreaseCriticalDamageChancePercent;
    [StatsField] public float IncreaseCriticalDamagePercent;

    /// <summary>The level's multiplier of the damage.</summary>
    public float PerkMod;
    /// <summary>
    /// Flat whole-number bonuses by kind of enemy, separate from the multiplier above.
    /// </summary>
    [StatsField, SortOrder(3)] public int IncreaseDamageToGround;
    [StatsField, SortOrder(3)] public int IncreaseDamageToMelee;
    [StatsField, SortOrder(3)] public int IncreaseDamageToFly;
    [StatsField, SortOrder(3)] public int IncreaseDamageToRanged;

    int IHealthModifier.IncreaseMaxHp => IncreaseMaxHp;
    float IHealthModifier.IncreaseMaxHpPercent => IncreaseMaxHpPercent;
}

/// <summary>Base damage per second of all weapons of one rarity.</summary>
[Serializable]
public sealed class WeaponAttackDescription
{
    public RarityKind Rarity;
    public WeaponAttackLevelDescription[] Levels = null!;
}

[Serializable]
public sealed class WeaponAttackLevelDescription : IEquipmentLevel
{
    [StatsField] public int BaseDps;
}
