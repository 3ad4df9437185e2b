/*
 * Holds the static data of pets in two tables. PetDescription describes one pet and its levels,
 * while PetDPSDescription keeps the base damage shared by a rarity. A pet's damage therefore draws
 * on both: its Rarity picks the shared table, and PetMod of its own level scales the result.
 */
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Utils;

namespace Kalvo.Engine.Descriptions.Pets;

public enum PetType { Undefined = 0, Fire = 1, Water = 2, Energy = 3, Earth = 4 }

[Serializable]
public sealed class PetDescription : IEquipmentDescription
{
    public int Id;
    /// <summary>
    /// May be null, unlike Levels, which the data has to fill.
    /// </summary>
    public GraphDescription? Graph;
    public float Size;
    public float Weight;
    public MoveAbility MoveAbility;

    /// <summary>Also chooses the <see cref="PetDPSDescription"/> with the base damage.</summary>
    public RarityKind Rarity;
    public PetType Type;
    public PetLevelDescription[] Levels = null!;
    public SpecificationsType MainSpecification;
    public string? View;
    public string? DropView;

    int IEquipmentDescription.Id => Id;
    RarityKind IEquipmentDescription.Rarity => Rarity;
    IReadOnlyList<IEquipmentLevel> IEquipmentDescription.Levels => Levels;
}

[Serializable]
public sealed class PetLevelDescription : IEquipmentLevel, IHealthModifier
{
    /// <summary>The level's multiplier of the damage.</summary>
    public float PetMod;
    [StatsField] public float IncreaseCriticalDamageChancePercent;
    [StatsField] public float IncreaseCriticalDamagePercent;
    /// <summary>
    /// A flat number of points, kept apart from the fraction below; both carry sort order 2,
    /// against 1 for BaseDps.
    /// </summary>
    [StatsField, SortOrder(2)] public int IncreaseMaxHp;
    [StatsField, SortOrder(2)] public float IncreaseMaxHpPercent;

    int IHealthModifier.IncreaseMaxHp => IncreaseMaxHp;
    float IHealthModifier.IncreaseMaxHpPercent => IncreaseMaxHpPercent;
}

/// <summary>Base damage per second of all pets of one rarity.</summary>
[Serializable]
public sealed class PetDPSDescription
{
    public RarityKind Rarity;
    public PetDPSLevelDescription[] Levels = null!;
}

/// <summary>
/// Implements IEquipmentLevel but not IHealthModifier, because it carries damage alone.
/// </summary>
[Serializable]
public sealed class PetDPSLevelDescription : IEquipmentLevel
{
    [StatsField, SortOrder(1)] public int BaseDps;
}
