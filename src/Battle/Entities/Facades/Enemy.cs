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
        var point = EnemyHelpers.GetTargetPosition(gameState, start, playerPosition, attack.AttackRadius, attack.TargetRadius);
        var aim = new Aim(enemy, ActorType.Enemy, target, start, point);

        if (bullet.Type == BulletType.Line)
            CreateLines(gameState, aim, attack);
        else
            Shoot(gameState, aim, bullet, attack);
        gameState.Output.ReportShot(aim.From, aim.To);
    }

    /// <summary>The end point turned about the start by that many degrees.</summary>
    public static Point2F GetPoint(Point2F start, Point2F end, float angle) => BulletEntityManager.GetPoint(start, end, angle);

    // Unlike bullets, an enemy's lines never run side by side: further shots to the front, the sides or the back add none.
    static void CreateLines(GameState gameState, Aim aim, AttackDef attack)
    {
        var damage = new GenerateDamageInfo { Abilities = attack.DamageAbility, Damage = attack.Damage, Kind = DamageKind.Ranged };
        var weapon = attack.WeaponAbility;
        if (weapon.Front > 0)
            CreateLine(aim.To);
        CreateDiagonals(0, weapon.FrontDiagonals);
        if (weapon.Sides > 0)
            CreatePair(90);
        CreateDiagonals(90, weapon.BackDiagonals);
        if (weapon.Back > 0)
            CreateLine(aim.Turned(180f));

        void CreateDiagonals(int from, int count)
        {
            Volley.CheckCount(count);
            for (var i = 1; i <= count; i++)
                CreatePair(from + Volley.Diagonal(i, count));
        }

        void CreatePair(int angle)
        {
            CreateLine(aim.Turned(angle));
            CreateLine(aim.Turned(-angle));
        }

        void CreateLine(Point2F end) => gameState.AttackLines.CreateLine(aim.From, end, ActorType.Enemy, damage, attack);
    }

    static void Shoot(GameState gameState, in Aim aim, BulletDescription bullet, in AttackDef attack)
    {
        var damage = new GenerateDamageInfo
        {
            Damage = attack.Damage,
            PureDamage = attack.Damage,
            Kind = attack.DamageKind,
            DamageDuration = bullet.DamageDuration,
        };
        var shot = attack.ToShot(bullet, aim, damage) with
        {
            BulletReturn = attack.BulletReturn ? new ReturnBullet { NeedReturn = true, DamagePercent = 1f } : default,
            SinusoidBackDistance = attack.SinusoidBackDistance,
            SinusoidWidth = attack.SinusoidWidth,
            SinusoidFrequency = attack.SinusoidFrequency,
            SinusoidFullWidthByDistance = attack.SinusoidFullWidthByDistance,
            UseCustomDirections = attack.UseCustomDirection,
            DirectionInDegrees = attack.DirectionInDegrees,
            BulletCountInCustomDirection = attack.BulletCountInCustomDirection,
        };
        gameState.Bullets.Attack(shot, attack.WeaponAbility, attack.AfterDeathAbility);
    }
}
