using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Outputs;

/// <summary>Someone winds up for an attack on a target, or on a fixed point.</summary>
public sealed class PrepareToAttackOutput : Output
{
    public UniqueId UniqueId;
    public int PrepareTicks;
    public UniqueId Target;
    public Point2F TargetFixedPosition;
    public bool IsTargetFixedPositionValid;
    public bool IsCriticalDamage;

    public override void Reset()
    {
        UniqueId = default;
        PrepareTicks = default;
        Target = default;
        TargetFixedPosition = default;
        IsTargetFixedPositionValid = default;
        IsCriticalDamage = default;
    }
}

/// <summary>An enemy's wind-up follows its target.</summary>
public sealed class PrepareToAttackUpdateOutput : Output
{
    public UniqueId UniqueId;
    public UniqueId Target;
    public Point2F TargetFixedPosition;
    public bool IsTargetFixedPositionValid;

    public override void Reset()
    {
        UniqueId = default;
        Target = default;
        TargetFixedPosition = default;
        IsTargetFixedPositionValid = default;
    }
}

/// <summary>A player stops attacking.</summary>
public sealed class StopAttackOutput : Output
{
    public UniqueId UniqueId;

    public override void Reset() => UniqueId = default;
}

/// <summary>A player, pet or buddy has another target.</summary>
public sealed class TargetOutput : Output
{
    public UniqueId Owner;
    public UniqueId Target;

    public override void Reset()
    {
        Owner = default;
        Target = default;
    }
}

/// <summary>Damage was dealt. For a player, Damage is what the defences left of it, and HealthReduced is the health that he lost.</summary>
public sealed class DamageOutput : Output
{
    public UniqueId Target;
    public int Damage;
    public DamageAbility Abilities;
    public DamageKind Kind;
    public UniqueId Attacker;
    public int HealthReduced;
    public UniqueId Parent;

    public override void Reset()
    {
        Target = default;
        Damage = default;
        Abilities = default;
        Kind = default;
        Attacker = default;
        HealthReduced = default;
        Parent = default;
    }
}

/// <summary>A player dodged a hit.</summary>
public sealed class DodgeOutput : Output
{
    public UniqueId Target;

    public override void Reset() => Target = default;
}

/// <summary>Someone's health changed.</summary>
public sealed class HealthOutput : Output
{
    public UniqueId UniqueId;
    public int Current;
    public int Total;

    public override void Reset()
    {
        UniqueId = default;
        Current = default;
        Total = default;
    }
}

/// <summary>A player's extra life was spent: his health is full again.</summary>
public sealed class ExtraLifeOutput : Output
{
    public UniqueId Target;

    public override void Reset() => Target = default;
}

/// <summary>A heart healed a player: what it is worth, and what he really gained.</summary>
public sealed class IncreaseHealthByHeartsOutput : Output
{
    public UniqueId Target;
    public int IncreaseHealth;
    public int RealIncreaseHealth;

    public override void Reset()
    {
        Target = default;
        IncreaseHealth = default;
        RealIncreaseHealth = default;
    }
}

/// <summary>A player's thirst for blood healed him: what he really gained, and what it was worth.</summary>
public sealed class BloodThirstHealthOutput : Output
{
    public UniqueId UniqueId;
    public int IncreaseHealth;
    public int AdditionalHealth;

    public override void Reset()
    {
        UniqueId = default;
        IncreaseHealth = default;
        AdditionalHealth = default;
    }
}

/// <summary>A dead enemy exploded.</summary>
public sealed class DeathBombOutput : Output
{
    public Point2F Position;
    public float Radius;
    public EnemyType ExplodedEnemy;

    public override void Reset()
    {
        Position = default;
        Radius = default;
        ExplodedEnemy = EnemyType.Flower;
    }
}

/// <summary>An attack along a line was made, or moved. Length is never written.</summary>
public sealed class LineAttackOutput : Output
{
    public UniqueId UniqueId;
    public float Width;
    public float Length;
    public Point2F Start;
    public Point2F Target;
    public int BulletId;
    public int Delay;
    public int AnalyticDamage;

    public override void Reset()
    {
        UniqueId = default;
        Width = default;
        Length = default;
        Start = default;
        Target = default;
        BulletId = default;
        Delay = default;
        AnalyticDamage = default;
    }

    public override string ToString() =>
        $"UniqueId: {UniqueId}, Width: {Width}, Length: {Length}, Target: {Target},  BulletId: {BulletId}, Delay: {Delay}";
}

/// <summary>An aim line was made, or moved.</summary>
public sealed class TrajectoryLineOutput : Output
{
    public Point2F From;
    public Point2F To;
    public UniqueId UniqueId;
    public UniqueId Owner;
    public int TrajectoryLineId;

    public override void Reset()
    {
        From = default;
        To = default;
        UniqueId = default;
        Owner = default;
        TrajectoryLineId = default;
    }
}

/// <summary>An attack on an area shows itself; it strikes in so many seconds.</summary>
public sealed class PointDamagePrepareOutput : Output
{
    public EntityId UniqueId;
    public Point2F Position;
    public EntityId Attacker;
    public float Seconds;
    public float Radius;
    public int PointAttackId;

    public override void Reset()
    {
        UniqueId = default;
        Position = default;
        Attacker = default;
        Seconds = default;
        Radius = default;
        PointAttackId = default;
    }
}

/// <summary>An attack on an area strikes.</summary>
public sealed class PointDamageUseOutput : Output
{
    public EntityId UniqueId;
    public Point2F Position;
    public EntityId Attacker;
    public float Radius;
    public int Damage;
    public float DamageSeconds;
    public int PointAttackId;
    public int DamageTicks;

    public override void Reset()
    {
        UniqueId = default;
        Position = default;
        Attacker = default;
        Radius = default;
        Damage = default;
        DamageSeconds = default;
        PointAttackId = default;
        DamageTicks = default;
    }
}

/// <summary>An enemy prepares a splash, or lets it go.</summary>
public sealed class EnemySplashAttackOutput : Output
{
    public enum SplashAttackState { Preparing = 0, Attack = 1 }

    public EntityId Owner;
    public SplashAttackState State;
    public float SecondsToAttack;
    public float DamageRange;
    public Point2F Position;

    public override void Reset()
    {
        Owner = default;
        State = default;
        SecondsToAttack = default;
        DamageRange = default;
        Position = default;
    }
}

/// <summary>A sample of an enemy's attack: its damage of the given type.</summary>
public sealed class AnalyticOutput : Output
{
    public UniqueId UniqueId;
    public UniqueId Target;
    public AnalyticType Type;
    public int Value;

    public override void Reset()
    {
        UniqueId = default;
        Target = default;
        Type = default;
        Value = default;
    }
}
