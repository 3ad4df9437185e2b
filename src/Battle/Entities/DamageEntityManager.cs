using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Managers;

/// <summary>Hits that are yet to be dealt.</summary>
public sealed class DamageEntityManager : GameEntityManager
{
    public readonly ITable<PositionComponent> Positions;
    public readonly ITable<DamageComponent> TargetDamages;
    public readonly ITable<DamageSpawnDelayComponent> SpawnDelay;
    public readonly ITable<DamageUseDelayComponent> UseDelay;
    public readonly ITable<PointDamageComponent> PointDamage;

    public DamageEntityManager(GameState state) : base(state)
    {
        Register(out Positions);
        Register(out TargetDamages);
        Register(out SpawnDelay);
        Register(out UseDelay);
        Register(out PointDamage);
    }

    /// <summary>A hit on one target.</summary>
    public void GenerateDamage(EntityId target, DamageInfo damage, Point2F position, ActorType attackerActor, EntityId attacker)
    {
        var entity = Create(position, new DamageComponent
        {
            Target = target,
            Attacker = attacker,
            AttackerActor = attackerActor,
            TargetPosition = position,
            BulletType = BulletType.Target,
            Damage = damage,
            DamageInfo = ToGenerateDamageInfo(damage),
        });
        Report(entity, position);
    }

    /// <summary>A hit on an area, after its delays and, with a duration, again in every interval.</summary>
    public void GeneratePointDamage(
        DamageInfo damage, Point2F position, ActorType attackerActor, EntityId attacker,
        int spawnDelay, int attackDelay, float damageRadius, int duration, int interval, int pointAttackId)
    {
        var entity = Create(position, new DamageComponent
        {
            Attacker = attacker,
            AttackerActor = attackerActor,
            TargetPosition = position,
            BulletType = BulletType.Splash,
            Damage = damage,
            Radius = damageRadius,
            DamageInfo = ToGenerateDamageInfo(damage),
            DamageDuration = duration,
            TickInterval = interval,
            PointAttackId = pointAttackId,
        });
        if (spawnDelay >= 1)
            SpawnDelay[entity] = new DamageSpawnDelayComponent { Ticks = spawnDelay, AttackDelay = attackDelay };
        Report(entity, position, pointAttackId: pointAttackId);
    }

    /// <summary>The hit of a bullet. Rolls its damage, which takes two draws, and makes nothing when there is none.</summary>
    public void GenerateDamage(EntityId target, ref BulletComponent bullet, Point2F position)
    {
        var damage = DamageHelpers.GenerateDamage(GameState, bullet.Damage);
        if (damage.Equals(DamageInfo.Empty))
            return;

        var description = GameState.DescriptionsProvider.RequireBullet(bullet.BulletId);
        if (bullet.ReturnBullet.IsReturning)
            damage.Damage = (int)(bullet.ReturnBullet.DamagePercent * damage.Damage);
        var entity = Create(position, new DamageComponent
        {
            Target = target,
            Attacker = bullet.Attacker,
            AttackerActor = bullet.AttackerActor,
            TargetPosition = position,
            BulletType = description.Type,
            Damage = damage,
            Radius = bullet.DamageRadius,
            DamageInfo = bullet.Damage,
            DamageDuration = bullet.Damage.DamageDuration,
            TickInterval = description.DamageInterval,
        });
        Report(entity, position, bulletId: bullet.BulletId);
    }

    EntityId Create(Point2F position, DamageComponent damage)
    {
        var entity = GameState.CreateEntity<DamageEntityManager>();
        TargetDamages[entity] = damage;
        Positions[entity] = new PositionComponent { Position = position };
        return entity;
    }

    void Report(EntityId entity, Point2F position, int bulletId = 0, int pointAttackId = 0)
    {
        if (!GameState.Output.IsGenerate)
            return;

        var output = GameState.Output.Enqueue<SpawnDamageOutput>();
        output.UniqueId = entity;
        output.Position = position;
        output.BulletId = bulletId;
        output.PointAttackId = pointAttackId;
    }

    static GenerateDamageInfo ToGenerateDamageInfo(DamageInfo damage) => new()
    {
        Abilities = damage.Ability,
        Damage = damage.Damage,
        PureDamage = damage.PureDamage,
        Kind = damage.Kind,
        IncreaseDamageToGround = damage.IncreaseDamageToGround,
        IncreaseDamageToMelee = damage.IncreaseDamageToMelee,
        IncreaseDamageToFly = damage.IncreaseDamageToFly,
        IncreaseDamageToRanged = damage.IncreaseDamageToRanged,
    };
}
