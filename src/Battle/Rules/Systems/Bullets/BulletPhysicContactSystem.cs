using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Physics;

namespace Kalvo.Engine.Game.Systems.Bullets;

/// <summary>
/// What a bullet's touches mean: a hit, a bounce, or its end. Hits are only noted here, as damage packets; the damage system
/// applies them later in the tick. A bullet also ends when something has stopped it, that is when its velocity is exactly zero.
/// </summary>
public sealed class BulletPhysicContactSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> bulletMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => bulletMatcher = state.Bullets.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var bullets = bulletMatcher.Select(gameState);
        foreach (var id in bullets)
        {
            // A ricochet makes new bullets, which may move the tables: so the bullet is worked on as a copy.
            var bullet = gameState.Bullets.Bullets[id];
            var body = gameState.Physics.GetBody(gameState.Bullets.Physics[id].Body);
            var end = Touch(gameState, ref bullet, body);
            if (gameState.Physics.IsOutOfBounds(body))
                Kill(gameState, id, end);
            else if (end.IsReached || IsStopped(gameState, id, body))
                End(gameState, id, ref bullet, end);
            gameState.Bullets.Bullets.RawComponents[id.Index] = bullet;
        }
    }

    /// <summary>The first enemy that the bullet began to touch in this tick.</summary>
    public static bool FindEnemy(GamePhysics physics, GameBody bullet, out EntityId enemy, int ignoreBody)
    {
        foreach (var index in bullet.Owner.BeginContacts)
            if (index != ignoreBody && physics.GetBody(index)?.Owner is { Type: PhysicBodyOwnerType.Enemy } owner)
            {
                enemy = owner.EntityId;
                return true;
            }

        enemy = EntityId.Empty;
        return false;
    }

    public static bool FindPlayer(GameBody bullet, out EntityId player, int ignoreBody)
    {
        var body = FindTouching(bullet, ignoreBody, static type => type == PhysicBodyOwnerType.Player);
        player = body?.Owner.EntityId ?? EntityId.Empty;
        return body != null;
    }

    public static bool IsContactWithPet(GameBody bullet) => FindTouching(bullet, 0, static type => type == PhysicBodyOwnerType.Pet) != null;

    public static GameBody? FindObstacle(GameBody bullet, int ignoreBody) => FindTouching(bullet, ignoreBody,
        static type => type is PhysicBodyOwnerType.World or PhysicBodyOwnerType.Wall or PhysicBodyOwnerType.ExitDoorSensor);

    static Ending Touch(GameState gameState, ref BulletComponent bullet, GameBody body)
    {
        var end = new Ending();
        var position = body.Position.ToPoint2F();
        var isReturning = bullet.ReturnBullet is { NeedReturn: true, IsReturning: true };
        switch (bullet.AttackerActor)
        {
            case ActorType.Player or ActorType.Pet or ActorType.Buddy:
                end.Hit = FindEnemy(gameState.Physics, body, out var enemy, bullet.IgnoreBody);
                if (end.Hit)
                    HitEnemy(gameState, ref bullet, position, enemy);
                else if (MathHelpers.Distance(bullet.StartPosition, position) > gameState.DescriptionsProvider.Constants.PlayerAttackRadius)
                    end.IsReached = end.RangeDisappear = true;
                break;

            case ActorType.Enemy:
                end.Hit = FindPlayer(body, out var player, bullet.IgnoreBody);
                if (end.Hit)
                    gameState.Damages.GenerateDamage(player, ref bullet, position);
                else
                    end.IsReached = IsContactWithPet(body);
                break;
        }

        if (end.Hit && bullet.Piercing == 0)
            end.IsReached |= !isReturning;
        else if (!isReturning && FindObstacle(body, bullet.IgnoreBody) is { } wall)
            end.IsReached |= !TryBounce(gameState, ref bullet, wall);

        return end;
    }

    // A splash bullet that has landed right on its mark stands still too, but has yet to burst.
    static bool IsStopped(GameState gameState, EntityId id, GameBody body) =>
        !body.Owner.CanBeVelocityZero && body.LinearVelocity == default && !IsOnItsMark(gameState, id, body);

    static bool IsOnItsMark(GameState gameState, EntityId id, GameBody body) =>
        gameState.Bullets.Delete.Contains(id) && gameState.Bullets.Bullets[id].ExactTargetPosition == body.Position.ToPoint2F();

    static void HitEnemy(GameState gameState, ref BulletComponent bullet, Point2F position, EntityId enemy)
    {
        var constants = gameState.DescriptionsProvider.Constants;
        var enemyBody = gameState.Physics.GetBody(gameState.Enemies.Physics[enemy].Body);
        if (!bullet.ReturnBullet.IsReturning && enemyBody.Mass > 0f && bullet.Weight > 0f)
        {
            var force = bullet.Weight / enemyBody.Mass * constants.ForceBulletToEnemy;
            var angle = MathHelpers.GetAngleRadian(bullet.StartPosition, bullet.ExactTargetPosition);
            enemyBody.ApplyForce(MathHelpers.PolarRad(force, angle).ToVec2(), position.ToVec2());
        }

        bullet.ExactTargetPosition = gameState.Enemies.Positions[enemy].Position;
        bullet.Target = enemy;
        gameState.Damages.GenerateDamage(enemy, ref bullet, position);

        if (bullet.Ricochet >= 1)
        {
            using var others = gameState.BorrowList();
            if (RicochetHelper.FindAndAttackEnemy(gameState, others.Entities, ref bullet, enemy))
                bullet.Piercing = 0;
        }

        // A bullet that will return to its thrower survives its hits, too.
        if (bullet.Piercing < 1 && !bullet.ReturnBullet.NeedReturn)
            return;

        if (!bullet.IsTouchedToTarget)
        {
            bullet.IsTouchedToTarget = true;
            if (bullet.ReturnBullet is { NeedReturn: false, IsReturning: false })
                bullet.Damage.Damage -= (int)(constants.DecreaseDamageOnPiercingPercent * bullet.Damage.Damage);
        }

        if (bullet.HolyTouch >= 1)
            BulletHelpers.CreateNewTargetBullet(gameState, bullet);
    }

    // The body has bounced by itself; here the bullet's record learns its new leg. The range counts from the bounce.
    static bool TryBounce(GameState gameState, ref BulletComponent bullet, GameBody wall)
    {
        if (bullet.BouncyWalls < 1)
            return false;

        bullet.BouncyWalls--;
        bullet.Damage.Damage -= (int)(gameState.DescriptionsProvider.Constants.DecreaseDamageOnBouncyWallPercent * bullet.Damage.Damage);
        bullet.Target = EntityId.Empty;
        if (bullet.StartPosition == bullet.TargetPosition)
            return false;

        var leg = PhysicHelper.Segment(bullet.StartPosition, bullet.TargetPosition, gameState);
        var mirrored = PhysicHelper.ProjectOntoNormal(leg, bullet.TargetPosition, bullet.TargetNormal);
        var category = bullet.AttackerActor == ActorType.Enemy ? CollisionMask.BulletEnemy : CollisionMask.BulletPlayer;
        var next = PhysicHelper.FindObstacleToBullet(bullet.TargetPosition, mirrored, gameState, category, CollisionMask.Undefined);
        if (!next.Result)
            return false;

        bullet.StartPosition = bullet.TargetPosition;
        bullet.TargetPosition = next.Point;
        bullet.TargetNormal = next.Normal;
        bullet.IgnoreBody = wall.Index;
        return true;
    }

    static void End(GameState gameState, EntityId id, ref BulletComponent bullet, Ending end)
    {
        if (!bullet.ReturnBullet.NeedReturn)
        {
            Kill(gameState, id, end);
            return;
        }

        if (bullet.ReturnBullet.IsReturning)
            return;

        // From now on it flies through everything, home to its thrower.
        bullet.ReturnBullet.IsReturning = true;
        ref var physic = ref gameState.Bullets.Physics.RawComponents[id.Index];
        physic.Body.Mask = physic.Body.Mask.Remove(CollisionMask.Obstacle);
        gameState.Physics.UpdatePhysicBody(physic.Body, CollisionMaskUpdate.All);
        foreach (var fixture in gameState.Physics.GetBody(physic.Body).FixtureList)
            fixture.IsSensor = true;
    }

    static void Kill(GameState gameState, EntityId id, Ending end) =>
        gameState.Bullets.Dies[id] = new DieComponent { Hit = end.Hit, RangeDisappear = end.RangeDisappear };

    static GameBody? FindTouching(GameBody bullet, int ignoreBody, Func<PhysicBodyOwnerType, bool> isWanted)
    {
        for (var edge = bullet.ContactList; edge != null; edge = edge.Next)
        {
            var other = (GameBody)edge.Other;
            if (edge.Contact.IsTouching && other.Index != ignoreBody && isWanted(other.Owner.Type))
                return other;
        }

        return null;
    }

    struct Ending
    {
        public bool IsReached, Hit, RangeDisappear;
    }

    [Exclude(typeof(DieComponent))]
    public sealed class Filter
    {
        public PositionComponent[] Positions = null!;
        public PhysicComponent[] Physics = null!;
        public BulletComponent[] Bullets = null!;
    }
}
