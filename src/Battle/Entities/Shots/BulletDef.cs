using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Managers;

/// <summary>All there is to say about one shot.</summary>
public struct BulletDef
{
    public EntityId Attacker;
    public ActorType AttackerActorType;
    public int BulletId;

    /// <summary>Fired to the front, not one of the extra shots.</summary>
    public bool Main;
    public EntityId Target;
    public Point2F StartPosition;

    /// <summary>Where the bullet flies to; the attack computes it from <see cref="ExactTargetPosition"/>, the point aimed at.</summary>
    public Point2F TargetPosition;
    public Point2F ExactTargetPosition;

    /// <summary>The normal of the wall at <see cref="TargetPosition"/>.</summary>
    public Point2F TargetNormal;

    /// <summary>How far a flat shot flies; 0 is up to the point aimed at.</summary>
    public float Distance;
    public float Radius;
    public float DamageRadius;
    public int BouncyWalls;
    public int Piercing;
    public int Ricochet;
    public int RicochetLeft;
    public EntityId RicochetedEnemy;
    public int HolyTouch;
    public MoveAbility MoveAbility;
    public float DistancePerSecond;
    public float Weight;
    public GenerateDamageInfo Damage;
    public AttackFocusType Aimed;
    public AttackType AttackType;

    /// <summary>A body that never stops the bullet, if <see cref="IgnoreBullet"/> says so.</summary>
    public int IgnoreBody;
    public bool IgnoreBullet;
    public ReturnBullet BulletReturn;
    public float SinusoidBackDistance;
    public float SinusoidWidth;
    public float SinusoidFrequency;
    public float SinusoidFullWidthByDistance;

    /// <summary>Fires a fan of its own in place of the weapon's: so many bullets, in a direction relative to the aim.</summary>
    public bool UseCustomDirections;
    public float DirectionInDegrees;
    public int BulletCountInCustomDirection;

    public static BulletDef Define() => new() { MoveAbility = MoveAbility.MoveThroughWater };
}
