using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>Bullets that other bullets let loose.</summary>
public static class BulletHelpers
{
    /// <summary>Fires the bullet that the parent carries with it, from one point to another.</summary>
    public static void CreateBullet(
        GameState gameState, in BulletComponent component, BulletDescription newBullet, Point2F start, Point2F target, int ignoreBody)
    {
        var after = component.AfterDeathAbility;
        var definition = new BulletDef
        {
            Attacker = component.Attacker,
            AttackerActorType = component.AttackerActor,
            BulletId = after.BulletId,
            Target = component.Target,
            StartPosition = start,
            ExactTargetPosition = target,
            Radius = newBullet.Radius,
            MoveAbility = MoveAbility.MoveThroughWater,
            DistancePerSecond = newBullet.MoveDistancePerSecond,
            Weight = newBullet.Weight,
            Damage = new GenerateDamageInfo { Damage = after.Damage, PureDamage = after.Damage, Kind = DamageKind.Ability },
            IgnoreBody = ignoreBody,
            IgnoreBullet = true,
        };
        var directions = after.WeaponAbility with { MultiShot = 0 }; // shots to follow would leave from the shooter
        if (directions is { Front: 0, Back: 0, Sides: 0, FrontDiagonals: 0, BackDiagonals: 0 })
            directions.Front = 1;
        gameState.Bullets.Attack(definition, directions, default);
        gameState.Output.ReportShot(start, target);
    }

    /// <summary>Fires a bullet from the mark of a splash bullet back to where that one was fired.</summary>
    public static void CreateNewSplashBullet(GameState gameState, in BulletComponent bulletComponent) =>
        CreateBullet(gameState, bulletComponent, NewBullet(gameState, bulletComponent), bulletComponent.ExactTargetPosition, bulletComponent.StartPosition, 0);

    /// <summary>Fires a bullet from the victim back to the shooter. When one of them is gone, the parent bullet's own point takes its place.</summary>
    public static void CreateNewTargetBullet(GameState gameState, in BulletComponent bulletComponent)
    {
        var victim = bulletComponent.Target;
        var bodies = bulletComponent.AttackerActor == ActorType.Enemy ? gameState.Players.Physics : gameState.Enemies.Physics;
        var (start, body) = bodies.Contains(victim)
            ? (PositionHelper.Find(gameState, victim)!.Value, bodies[victim].Body.Index)
            : (bulletComponent.ExactTargetPosition, 0);
        var target = PositionHelper.Find(gameState, bulletComponent.Attacker) ?? bulletComponent.StartPosition;
        CreateBullet(gameState, bulletComponent, NewBullet(gameState, bulletComponent), start, target, body);
    }

    static BulletDescription NewBullet(GameState gameState, in BulletComponent parent) =>
        gameState.DescriptionsProvider.RequireBullet(parent.AfterDeathAbility.BulletId);
}
