using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.Game.Objects;

/// <summary>
/// One packet of damage. Equality looks at <see cref="Ability"/> and <see cref="Damage"/> alone: a packet that equals
/// <see cref="Empty"/> is no hit.
/// </summary>
public struct DamageInfo : IEquatable<DamageInfo>
{
    public static readonly DamageInfo Empty;

    public DamageAbility Ability;
    public int Damage;
    public int PureDamage;

    /// <summary>The attacker.</summary>
    public EntityId Parent;
    public DamageKind Kind;
    public int IncreaseDamageToGround;
    public int IncreaseDamageToMelee;
    public int IncreaseDamageToFly;
    public int IncreaseDamageToRanged;
    public float KillWhenHpLessPercent;

    public readonly bool Equals(DamageInfo other) => Ability == other.Ability && Damage == other.Damage;
    public override readonly bool Equals(object? other) => other is DamageInfo info && Equals(info);
    public override readonly int GetHashCode() => ((int)Ability * 397) ^ Damage;
}

/// <summary>The damage and the chances of a shot, from which each hit is rolled.</summary>
public struct GenerateDamageInfo
{
    public float HeadShootPercent;
    public float CriticalChange;
    public float CriticalDamagePercent;
    public bool IsCritical;
    public float KillWhenHpLessPercent;
    public DamageAbility Abilities;
    public int Damage;
    public int PureDamage;
    public DamageKind Kind;
    public int IncreaseDamageToGround;
    public int IncreaseDamageToMelee;
    public int IncreaseDamageToFly;
    public int IncreaseDamageToRanged;
    public int DamageDuration;
}
