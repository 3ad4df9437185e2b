/*
 * Holds the static data of totems, with the bonuses of each level in its own record. Shared
 * equipment code sees a totem through IEquipmentDescription, whose properties only forward to the
 * fields. Unlike weapons and pets, totems have no separate damage table by rarity, so their
 * numbers all come from the level record.
 */
using Kalvo.Engine.Utils;

namespace Kalvo.Engine.Descriptions.Totems;

public enum TotemType { Undefined = 0, Dragon = 1, Bull = 2, Owl = 3, Lynx = 4 }

[Serializable]
public sealed class TotemDescription : IEquipmentDescription
{
    public int Id;
    public RarityKind Rarity;
    public TotemType Type;
    public TotemLevelDescription[] Levels = null!;
    public SpecificationsType MainSpecification;
    public string? DropView;

    int IEquipmentDescription.Id => Id;
    RarityKind IEquipmentDescription.Rarity => Rarity;
    /// <summary>
    /// Levels count from 0, so level 2 is the third entry. The returned list is the array itself,
    /// and a change to one shows in the other.
    /// </summary>
    IReadOnlyList<IEquipmentLevel> IEquipmentDescription.Levels => Levels;
}

[Serializable]
public sealed class TotemLevelDescription : IEquipmentLevel, IHealthModifier
{
    /// <summary>
    /// Whole-number bonuses by kind of enemy, while IncreaseDamagePercent below is a fraction.
    /// </summary>
    [StatsField] public int IncreaseDPSToGround;
    [StatsField] public int IncreaseDPSToMelee;
    [StatsField] public int IncreaseDPSToFly;
    [StatsField] public int IncreaseDPSToRanged;
    [StatsField] public float DodgeRarityPercent;
    [StatsField] public float DecreaseDamageFromProjectilesPercent;
    [StatsField] public float DecreaseDamageFromCollisionPercent;
    [StatsField] public float DecreaseDamagePercent;
    [StatsField] public int IncreaseMaxHp;
    [StatsField] public float IncreaseMaxHpPercent;
    [StatsField] public float IncreaseHpRecoveryFromHeartsPercent;
    [StatsField] public float IncreaseAttackSpeedPercent;
    [StatsField] public float IncreaseCriticalDamageChancePercent;
    [StatsField] public float IncreaseCriticalDamagePercent;
    [StatsField] public float IncreaseDamagePercent;
    [StatsField] public float IncreaseMoreCoinsPercent;

    int IHealthModifier.IncreaseMaxHp => IncreaseMaxHp;
    float IHealthModifier.IncreaseMaxHpPercent => IncreaseMaxHpPercent;
}
