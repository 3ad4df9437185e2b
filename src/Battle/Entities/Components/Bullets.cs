using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Bullets;

/// <summary>A bullet's flight and its damage.</summary>
public struct BulletComponent : IComponent
{
    public int BulletId;
    public float DistancePerSecond;
    public EntityId Target;
    public EntityId Attacker;
    public Point2F TargetPosition;
    public Point2F ExactTargetPosition;
    public Point2F TargetNormal;
    public ActorType AttackerActor;
    public Point2F StartPosition;
    public float Radius;
    public int BouncyWalls;
    public int Piercing;
    public int Ricochet;
    public int RicochetLeft;
    public EntityId RicochetedEnemy;
    public int HolyTouch;
    public MoveAbility MoveAbility;
    public GenerateDamageInfo Damage;
    public float DamageRadius;
    public int IgnoreBody;
    public AttackType AttackType;
    public bool IsTouchedToTarget;
    public float Weight;
    public bool Main;
    public BulletAfterDeath AfterDeathAbility;
    public ReturnBullet ReturnBullet;
}

public struct BulletDeleteComponent : IComponent;

/// <summary>The path of a bullet that swings from side to side, wider and wider until it has flown <see cref="FullWidthByDistance"/>.</summary>
public struct SinusoidBulletComponent : IComponent
{
    public const float Pi2 = 6.2831855f;

    public EntityId Id;
    public Point2F StartPosition;
    public float PassedDistance;
    public float DistancePerSecond;
    public float Width;
    public float Frequency;

    /// <summary>How far a wavy bullet falls back at each crest.</summary>
    public float BackDistance;
    public float FullWidthByDistance;

    /// <summary>The point on the path, as seen from its start and along its axis.</summary>
    public readonly Point2F GetNextPoint(float passedDistance)
    {
        var growth = FullWidthByDistance == 0f ? 1f : Math.Clamp(passedDistance / FullWidthByDistance, 0f, 1f);
        var swing = (float)Math.Sin(passedDistance * Pi2 * Frequency);
        return new(passedDistance - MathF.Abs(swing) * BackDistance, growth * Width * swing);
    }
}
