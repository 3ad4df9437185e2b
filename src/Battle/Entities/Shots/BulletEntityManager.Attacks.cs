using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Managers;

/// <summary>How an attack becomes a volley, and a planned bullet an entity with a flying body. Nothing here draws a random number.</summary>
public sealed partial class BulletEntityManager
{
    /// <summary>
    /// Fires the volley of a weapon: bullets to the front, the sides, the back and the diagonals, each aimed at the first wall on
    /// its way. With shots still to follow, it leaves them on the shooter for the rules to fire.
    /// </summary>
    public void Attack(BulletDef definition, WeaponAbility ability, BulletAfterDeath afterDeathAbility)
    {
        var type = GameState.DescriptionsProvider.RequireBullet(definition.BulletId).Type;
        var category = CategoryOf(definition.AttackerActorType);

        definition.TargetPosition = definition.Aimed == AttackFocusType.Flat
            ? definition.StartPosition + new Point2F(FlatDistance(definition), 0f)
            : definition.ExactTargetPosition;

        // An attacker may walk onto the very spot of its target. Any direction hits then, but without one nothing would be fired.
        if (type != BulletType.Splash && PhysicHelper.IsSamePoint(definition.StartPosition, definition.TargetPosition))
            definition.TargetPosition.Y += 1f;

        if (ability.MultiShot >= 1)
        {
            var wall = PhysicHelper.FindObstacleToBullet(definition.StartPosition, definition.TargetPosition, GameState, category, CollisionMask.Undefined);
            definition.TargetPosition = wall.Point;
            definition.TargetNormal = wall.Normal;
            if (wall.Result)
                LeaveMultishot(definition, ability, afterDeathAbility);
        }

        var targets = GameState.Pool.PopList<BulletTarget>(16);
        var start = definition.StartPosition;
        var aim = definition.TargetPosition;
        var damage = definition.Damage.Damage;
        if (definition.UseCustomDirections)
        {
            var end = GetPoint(start, aim, definition.DirectionInDegrees);
            GetAllPoints(start, end, definition.BulletCountInCustomDirection, Constants.ShotOffset, targets, category, damage, type, main: true);
        }
        else
        {
            GetAllTrajectories(start, aim, ability, category, targets, damage, type);
        }

        foreach (var target in targets)
        {
            if (!target.Result)
                continue;

            definition.StartPosition = target.StartPosition;
            if (type == BulletType.Splash)
                definition.ExactTargetPosition = target.EndPosition;
            definition.TargetPosition = target.EndPosition;
            definition.TargetNormal = target.Normal;
            definition.Main = target.Main;
            definition.Damage.Damage = target.DecreasedDamage;
            Attack(definition, afterDeathAbility, type);
        }

        GameState.Pool.PushList(targets);
    }

    /// <summary>Makes one bullet and sends it on its way.</summary>
    public void Attack(BulletDef definition, BulletAfterDeath afterDeathAbility, BulletType type)
    {
        var speed = definition.DistancePerSecond;
        if (definition.AttackerActorType == ActorType.Enemy && IsSlowedBy(definition.Target))
            speed *= Constants.SlowProjectileCooficient;

        var bullet = GameState.CreateEntity<BulletEntityManager>();
        Bullets[bullet] = new BulletComponent
        {
            BulletId = definition.BulletId,
            DistancePerSecond = speed,
            Target = definition.Target,
            Attacker = definition.Attacker,
            TargetPosition = definition.TargetPosition,
            ExactTargetPosition = definition.ExactTargetPosition,
            TargetNormal = definition.TargetNormal,
            AttackerActor = definition.AttackerActorType,
            StartPosition = definition.StartPosition,
            Radius = definition.Radius,
            BouncyWalls = definition.BouncyWalls,
            Piercing = definition.Piercing,
            Ricochet = definition.Ricochet,
            RicochetLeft = definition.RicochetLeft,
            RicochetedEnemy = definition.RicochetedEnemy,
            HolyTouch = definition.HolyTouch,
            MoveAbility = definition.MoveAbility,
            Damage = definition.Damage,
            DamageRadius = definition.DamageRadius,
            IgnoreBody = definition.IgnoreBody,
            AttackType = definition.AttackType,
            Weight = definition.Weight,
            Main = definition.Main,
            AfterDeathAbility = afterDeathAbility,
            ReturnBullet = definition.BulletReturn,
        };
        Positions[bullet] = new PositionComponent { Position = definition.StartPosition };

        Physics[bullet] = new PhysicComponent { Body = Launch(bullet, definition, type, speed) };
        if (GameState.Output.IsGenerate)
            Report(bullet, definition);
    }

    /// <summary>Appends the volley of a weapon: front, sides, back, then the diagonals in pairs.</summary>
    public List<BulletTarget> GetAllTrajectories(
        Point2F start, Point2F end, WeaponAbility ability, CollisionMask category, List<BulletTarget> list, int damage, BulletType type)
    {
        Add(0f, ability.Front, main: true);
        Add(90f, ability.Sides);
        Add(-90f, ability.Sides);
        Add(180f, ability.Back);
        AddDiagonals(0, ability.FrontDiagonals);
        AddDiagonals(90, ability.BackDiagonals);
        return list;

        void Add(float angle, int count, bool main = false)
        {
            if (count < 1)
                return;

            var to = angle == 0f ? end : GetPoint(start, end, angle);
            GetAllPoints(start, to, count, Constants.ShotOffset, list, category, damage, type, main);
        }

        void AddDiagonals(int from, int count)
        {
            Volley.CheckCount(count);
            for (var i = 1; i <= count; i++)
            {
                var angle = from + Volley.Diagonal(i, count);
                Add(angle, 1);
                Add(-angle, 1);
            }
        }
    }

    /// <summary>Appends bullets side by side, centred on the line. Each one beyond the first costs all of them a share of their damage.</summary>
    public void GetAllPoints(
        Point2F from, Point2F to, int count, float offset, List<BulletTarget> list, CollisionMask category, int damage, BulletType type, bool main)
    {
        Volley.CheckCount(count);
        for (var i = 1; i < count; i++)
            damage = (int)(damage * (1f - Constants.FrontShootDamageDecrease));

        for (var i = 0; i < count; i++)
        {
            var (start, end) = Volley.Parallel(from, to, i, count, offset);
            var wall = type == BulletType.Splash
                ? new PhysicHelper.FindWallResult { Point = end, Result = true }
                : PhysicHelper.FindObstacleToBullet(start, end, GameState, category, CollisionMask.Undefined);
            list.Add(BulletTarget.From(wall, start, main, damage));
        }
    }

    /// <summary>The end point turned about the start.</summary>
    public static Point2F GetPoint(Point2F start, Point2F end, float angle) =>
        start + MathHelpers.PolarRad(MathHelpers.Distance(start, end), MathHelpers.Deg2Rad(angle) + MathHelpers.GetAngleRadian(start, end));

    ConstantDescription Constants => GameState.DescriptionsProvider.Constants;

    static float FlatDistance(in BulletDef definition) =>
        definition.Distance == 0f ? MathHelpers.Distance(definition.StartPosition, definition.ExactTargetPosition) : definition.Distance;

    static CollisionMask CategoryOf(ActorType shooter) => shooter switch
    {
        ActorType.Buddy => CollisionMask.Buddy,
        ActorType.Enemy => CollisionMask.Enemy,
        _ => CollisionMask.Player,
    };

    bool IsSlowedBy(EntityId target) =>
        GameState.Players.Contains(target) && GameState.Players.Abilities[target].Count(PlayerPassiveAbility.SlowProjectile) >= 1;

    /// <summary>Makes the body of a bullet, and lets it fly: straight on, or along its wave without a speed of its own.</summary>
    PhysicBody Launch(EntityId bullet, in BulletDef definition, BulletType type, float speed)
    {
        var body = GameState.Physics.CreateBullet(
            bullet, definition.StartPosition, definition.Radius, definition.AttackerActorType,
            definition.MoveAbility, definition.Weight, GameState.DescriptionsProvider.RequireBullet(definition.BulletId).CollisionType);
        var owner = GameState.Physics.GetBody(body).Owner;
        if (definition.IgnoreBullet)
            owner.ExcludeList.Add(definition.IgnoreBody);

        if (type == BulletType.Sinusoid)
        {
            if (definition.AttackerActorType == ActorType.Enemy)
                owner.StopOnTouchMask |= CollisionMask.PlayerShield;
            owner.CanBeVelocityZero = true;
            SinusoidBullet[bullet] = new SinusoidBulletComponent
            {
                Id = bullet,
                StartPosition = definition.StartPosition,
                DistancePerSecond = definition.DistancePerSecond,
                Width = definition.SinusoidWidth,
                Frequency = definition.SinusoidFrequency,
                BackDistance = definition.SinusoidBackDistance,
                FullWidthByDistance = definition.SinusoidFullWidthByDistance,
            };
            return body;
        }

        owner.StopOnTouchCount = definition.BouncyWalls;
        owner.StopOnTouchMask = CollisionMask.World | CollisionMask.WallObstacle;
        if (definition.Piercing == 0)
            owner.StopOnTouchMask |= CollisionMask.Enemy;
        var direction = MathHelpers.GetAngleRadian(definition.StartPosition, definition.TargetPosition);
        GameState.Physics.SetLinearVelocity(body, MathHelpers.PolarRad(speed, direction));
        return body;
    }

    void LeaveMultishot(BulletDef definition, WeaponAbility ability, BulletAfterDeath afterDeathAbility)
    {
        var table = definition.AttackerActorType switch
        {
            ActorType.Player => GameState.Players.MultiShot,
            ActorType.Enemy => GameState.Enemies.Multishoot,
            ActorType.Pet => GameState.Pets.Multishoot,
            ActorType.Buddy => GameState.Buddies.Multishoot,
            _ => null,
        };
        if (table is null)
            return;

        var delay = Constants.MultiShotDelayTicks;
        var count = ability.MultiShot;
        ability.MultiShot = 0;
        table[definition.Attacker] = new MultishootComponent
        {
            Definition = definition,
            Ability = ability,
            AfterDeathAbility = afterDeathAbility,
            Type = MultishootType.Bullet,
            Ticks = delay,
            Count = count,
            TotalTicks = delay,
        };
    }

    void Report(EntityId bullet, in BulletDef definition)
    {
        var abilities = definition.Damage.Abilities;
        var output = GameState.Output.Enqueue<SpawnBulletOutput>();
        output.Id = bullet;
        output.BulletId = definition.BulletId;
        output.Position = definition.StartPosition;
        output.TargetPosition = definition.TargetPosition;
        output.ExactTargetPosition = definition.ExactTargetPosition;
        output.IsFire = (abilities & DamageAbility.Fire) != 0;
        output.IsFreeze = (abilities & DamageAbility.Freeze) != 0;
        output.IsPoison = (abilities & DamageAbility.Poison) != 0;
        output.IsLightning = (abilities & DamageAbility.Lightning) != 0;
        output.Attacker = definition.Attacker;
        if (definition.AttackerActorType == ActorType.Enemy)
            output.AnalyticDamage = DamageHelpers.GetModifiedEnemyDamage(GameState, definition.Damage.Damage);
    }
}
