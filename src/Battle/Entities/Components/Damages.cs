using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Damages;

/// <summary>Burning: the ticks it lasts, those to the next hurt, and how much that hurts.</summary>
public struct FireDamageComponent : IComponent
{
    public int Ticks;
    public int DelayToDamage;
    public int Damage;
}

public struct PoisonDamageComponent : IComponent
{
    public int Ticks;
    public int DelayToDamage;
    public int Damage;
}

public struct LightningDamageComponent : IComponent
{
    public int Damage;
}

public struct FreezeComponent : IComponent
{
    public int Ticks;
}

/// <summary>How long the enemy can't be frozen again.</summary>
public struct FreezeCoolDownComponent : IComponent
{
    public int Ticks;
}

/// <summary>A hit to be dealt: on an entity, or within a radius around a point.</summary>
public struct DamageComponent : IComponent
{
    public EntityId Target;
    public EntityId Attacker;
    public ActorType AttackerActor;
    public Point2F TargetPosition;
    public BulletType BulletType;
    public DamageInfo Damage;
    public float Radius;
    public GenerateDamageInfo DamageInfo;
    public int DamageDuration;
    public int TickToDamage;
    public int TickInterval;
    public int PointAttackId;
}

/// <summary>The delay before a hit becomes active; then a <see cref="DamageUseDelayComponent"/> of <see cref="AttackDelay"/> ticks follows.</summary>
public struct DamageSpawnDelayComponent : IComponent
{
    public int Ticks;
    public int AttackDelay;
}

public struct DamageUseDelayComponent : IComponent
{
    public int Ticks;
}

/// <summary>The repeated hits of an attack on an area.</summary>
public struct PointDamageComponent : IComponent
{
    public int TicksLeft;
    public int DamageDuration;
    public int DamageInterval;
}
