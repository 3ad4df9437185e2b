/*
 * Holds the static data of armors: a description per item with an array of records, one for each
 * level. Code that handles equipment in general reads it through IEquipmentDescription, and health
 * bonuses through IHealthModifier. The data sits in public fields, so explicit properties forward
 * to them to satisfy the interfaces.
 */
using Kalvo.Engine.Utils;

namespace Kalvo.Engine.Descriptions.Armors;

public enum ArmorType { Undefined = 0, Light = 1, Magic = 2, Heavy = 3, Flee = 4 }

[Serializable]
public sealed class ArmorDescription : IEquipmentDescription
{
    public int Id;
    public RarityKind Rarity;
    public ArmorType Type;
    public ArmorLevelDescription[] Levels = null!;
    /// <summary>
    /// Flags, so one value can name several stats: DodgeRarityPercent with IncreaseMaxHp is 1 + 16
    /// = 17.
    /// </summary>
    public SpecificationsType MainSpecification;
    public string? DropView;

    int IEquipmentDescription.Id => Id;
    RarityKind IEquipmentDescription.Rarity => Rarity;
    /// <summary>
    /// Array covariance hands out the same array without a copy; it needs the level record to stay
    /// a class.
    /// </summary>
    IReadOnlyList<IEquipmentLevel> IEquipmentDescription.Levels => Levels;
}

[Serializable]
public sealed class ArmorLevelDescription : IEquipmentLevel, IHealthModifier
{
    [StatsField] public int IncreaseMaxHp;
    [StatsField] public float DodgeRarityPercent;
    [StatsField] public float DecreaseDamageFromProjectilesPercent;
    [StatsField] public float DecreaseDamageFromCollisionPercent;
    [StatsField] public float DecreaseDamagePercent;
    [StatsField] public float IncreaseMaxHpPercent;
    [StatsField] public float IncreaseHpRecoveryFromHeartsPercent;
    [StatsField] public int IncreaseDamage;
    [StatsField] public float IncreaseCriticalDamageChancePercent;
    [StatsField] public float IncreaseCriticalDamagePercent;
    [StatsField] public ArmorAbilities Abilities;
    [StatsField] public float IncreaseMoreCoinsPercent;

    int IHealthModifier.IncreaseMaxHp => IncreaseMaxHp;
    float IHealthModifier.IncreaseMaxHpPercent => IncreaseMaxHpPercent;
}
