using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Managers;

/// <summary>Who shoots at whom, from where and at which point.</summary>
readonly record struct Aim(EntityId Attacker, ActorType Actor, EntityId Target, Point2F From, Point2F To)
{
    /// <summary>The point aimed at, turned about the shooter by that many degrees.</summary>
    public Point2F Turned(float angle) => BulletEntityManager.GetPoint(From, To, angle);

    /// <summary>What every shot has; a weapon or an attack adds how it flies.</summary>
    public BulletDef ToShot(BulletDescription bullet, in GenerateDamageInfo damage) => new()
    {
        Attacker = Attacker,
        AttackerActorType = Actor,
        Target = Target,
        StartPosition = From,
        ExactTargetPosition = To,
        BulletId = bullet.Id,
        Radius = bullet.Radius,
        DamageRadius = bullet.DamageRadius,
        Damage = damage,
    };
}
