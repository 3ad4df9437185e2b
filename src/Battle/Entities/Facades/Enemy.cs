using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Entities;

/// <summary>One enemy of a battle. Its behaviour decides when and how it attacks; here that becomes bullets or lines.</summary>
public static class Enemy
{
    public static EnemyComponent EnemyComponent(GameState gameState, EntityId enemy) => gameState.Enemies.Enemies[enemy];

    public static EnemyDescription Description(GameState gameState, EntityId enemy) =>
        gameState.DescriptionsProvider.GetEnemy(EnemyComponent(gameState, enemy).Id)!;

    /// <summary>Attacks a hero, or a fixed point if there is one; the aim scatters as the attack says.</summary>
    public static void Attack(GameState gameState, EntityId enemy, EntityId target, Point2F fixedPosition, bool isFixedPositionValid, in AttackDef attack)
    {
        var start = gameState.Enemies.Positions[enemy].Position;
        var playerPosition = EnemyHelpers.GetPlayerPosition(gameState, target, fixedPosition, isFixedPositionValid);
        var bullet = gameState.DescriptionsProvider.RequireBullet(attack.BulletId);
        var aim = EnemyHelpers.GetTargetPosition(gameState, start, playerPosition, attack.AttackRadius, attack.TargetRadius);

        if (bullet.Type == BulletType.Line) CreateLines(gameState, start, aim, attack);
        else Shoot(gameState, enemy, target, start, aim, bullet, attack);
        gameState.Output.ReportShot(start, aim);
    }

    /// <summary>The end point turned about the start by that many degrees.</summary>
    public static Point2F GetPoint(Point2F start, Point2F end, float angle) => BulletEntityManager.GetPoint(start, end, angle);

    // Unlike a volley of bullets, lines come one for each direction, and none goes ahead unless the weapon has a front shot.
    static void CreateLines(GameState gameState, Point2F start, Point2F aim, in AttackDef attack)
    {
        var damage = new GenerateDamageInfo { Abilities = attack.DamageAbility, Damage = attack.Damage, Kind = DamageKind.Ranged };
        var definition = attack;
        var weapon = attack.WeaponAbility;
        if (weapon.Front > 0) Line(aim);
        CreateDiagonals(weapon.FrontDiagonals, 0);
        if (weapon.Sides > 0) CreatePair(90);
        CreateDiagonals(weapon.BackDiagonals, 90);
        if (weapon.Back > 0) Line(GetPoint(start, aim, 180f));

        void CreateDiagonals(int count, int from)
        {
            for (var i = 1; i <= count; i++) CreatePair(from + i * (90 / (count + 1)));
        }

        void CreatePair(int angle)
        {
            Line(GetPoint(start, aim, angle));
            Line(GetPoint(start, aim, -angle));
        }

        void Line(Point2F end) => gameState.AttackLines.CreateLine(start, end, ActorType.Enemy, damage, definition);
    }

    static void Shoot(GameState gameState, EntityId enemy, EntityId target, Point2F start, Point2F aim, BulletDescription bullet, in AttackDef attack)
    {
        var definition = new BulletDef
        {
            Attacker = enemy,
            AttackerActorType = ActorType.Enemy,
            BulletId = attack.BulletId,
            Target = target,
            StartPosition = start,
            ExactTargetPosition = aim,
            Radius = bullet.Radius,
            DamageRadius = bullet.DamageRadius,
            BouncyWalls = attack.BouncyWalls,
            Piercing = attack.Piercing,
            Ricochet = attack.Ricochet,
            MoveAbility = attack.MoveAbility,
            DistancePerSecond = attack.DistancePerSecond,
            Weight = attack.Weight,
            Damage = new GenerateDamageInfo
            {
                Damage = attack.Damage, PureDamage = attack.Damage, Kind = attack.DamageKind, DamageDuration = bullet.DamageDuration,
            },
            Aimed = attack.Aimed,
            AttackType = attack.AttackType,
            BulletReturn = attack.BulletReturn ? new ReturnBullet { NeedReturn = true, DamagePercent = 1f } : default,
            SinusoidBackDistance = attack.SinusoidBackDistance,
            SinusoidWidth = attack.SinusoidWidth,
            SinusoidFrequency = attack.SinusoidFrequency,
            SinusoidFullWidthByDistance = attack.SinusoidFullWidthByDistance,
            UseCustomDirections = attack.UseCustomDirection,
            DirectionInDegrees = attack.DirectionInDegrees,
            BulletCountInCustomDirection = attack.BulletCountInCustomDirection,
        };
        gameState.Bullets.Attack(definition, attack.WeaponAbility, attack.AfterDeathAbility);
    }
}
