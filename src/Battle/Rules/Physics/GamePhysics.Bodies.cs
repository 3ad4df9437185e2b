/*
 * Builds the walls, creatures, bullets and abilities of the battle as rigid bodies with collision
 * filters. A creating method works out category and mask, takes an index and an owner record from
 * NewBody, attaches its fixtures and ends in Add, which sets the mass, puts the body into the
 * world and returns the PhysicBody that names it. Walls skip Add and join the world directly. The
 * order of fixtures matters: the first is GameBody.Main, which filter changes with
 * CollisionMaskUpdate.Last go to, while IsCollidedFast looks at the newest.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Systems;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Dynamics;

namespace Kalvo.Engine.Game.Physics;

/// <summary>
/// How each kind of body is built. A body joins the world complete, since fixtures, a fixed rotation and the body type
/// each compute its mass anew. No fixture has friction: with it, heroes stick to walls.
/// </summary>
public sealed partial class GamePhysics
{
    /// <summary>
    /// Two fixtures meet only if the mask of each holds the category of the other, so a body whose
    /// category is missing here passes the walls even when its own mask names World.
    /// </summary>
    const CollisionMask WallMask = CollisionMask.World | CollisionMask.Enemy | CollisionMask.Player | CollisionMask.AllBullets | CollisionMask.PlayerShield;
    const CollisionMask Surroundings = CollisionMask.World | CollisionMask.Obstacle;
    const CollisionMask HeroAndWeapons = CollisionMask.Player | CollisionMask.BulletPlayer | CollisionMask.Ability;

    // The library refuses shapes without a size.
    const float SmallestSize = 0.001f;

    /// <summary>A hero is held by walls with a solid circle and meets enemies with a sensor.</summary>
    public PhysicBody CreatePlayerBody(EntityId entity, Point2F position, MoveAbility moveAbility)
    {
        // What the ability lets a hero move through is taken out of the solid circle's mask only;
        // the enemy sensor below is not affected.
        var mask = (Surroundings | CollisionMask.EnemyStatic | CollisionMask.BulletEnemy).Remove(moveAbility.ToCollisionMask());
        var body = NewBody(entity, PhysicBodyOwnerType.Player, position, constants.PlayerWeight);
        // The solid circle has to be added first: as Main it receives later changes of the hero's
        // filter, and the sensor keeps meeting enemies.
        AddCircle(body, constants.PlayerSizeRadius, isSensor: false, CollisionMask.Player, mask);
        AddCircle(body, 0.95f * constants.PlayerSizeRadius, isSensor: true, CollisionMask.Player, CollisionMask.Enemy);
        return Add(body, constants.PlayerWeight, CollisionMask.Player, mask);
    }

    public PhysicBody CreateBuddyBody(EntityId entity, Point2F position, MoveAbility moveAbility)
    {
        var mask = Surroundings.Remove(moveAbility.ToCollisionMask());
        var body = NewBody(entity, PhysicBodyOwnerType.Buddy, position, constants.PlayerWeight);
        // A sensor reports walls but is not held back by them.
        AddCircle(body, constants.BuddySizeRadius, isSensor: true, CollisionMask.Buddy, mask);
        return Add(body, constants.PlayerWeight, CollisionMask.Buddy, mask);
    }

    public PhysicBody CreatePetBody(EntityId entity, Point2F position, MoveAbility moveAbility, float size, float weight)
    {
        var mask = CollisionMask.World.Remove(moveAbility.ToCollisionMask());
        // Mass 0 makes the body static, so it is placed by position and not driven by velocity.
        var body = NewBody(entity, PhysicBodyOwnerType.Pet, position, 0f);
        AddCircle(body, size, isSensor: true, CollisionMask.Pet, mask);
        return Add(body, 0f, CollisionMask.Pet, mask);
    }

    /// <summary>An enemy is held by walls with its main fixture; a round one is hit, and hurts, with a sensor of its own size.</summary>
    public PhysicBody CreateEnemyBody(
        EntityId entity, Point2F position, MoveAbility moveAbility, EnemyType enemyType,
        NpcType npcType, ColliderType colliderType, float size, float weight, float colliderSize)
    {
        var ownerType = enemyType < 0 ? PhysicBodyOwnerType.Npc : PhysicBodyOwnerType.Enemy;
        var category = CollisionMaskEx.ToCategoryBits(enemyType, npcType);
        var mask = CollisionMaskEx.ToMask(enemyType).Remove(moveAbility.ToCollisionMask());
        var isSensor = npcType == NpcType.Npc || enemyType.IsSensor();
        // A ShootingWall is static whatever weight it is given, so nothing can push it.
        var mass = enemyType == EnemyType.ShootingWall ? 0f : weight;
        var body = NewBody(entity, ownerType, position, mass);
        if (colliderType == ColliderType.Square)
        {
            // The size is half a side here: size 0.5 gives a box of 1 by 1. This one fixture
            // serves both walls and hits, so colliderSize plays no part.
            AddBox(body, size, size, isSensor, category, mask);
        }
        else
        {
            // This circle becomes Main and carries the filter that the returned record repeats.
            // The sensor after it meets only heroes and their weapons, so colliderSize can differ
            // from size without changing how the enemy fits between walls.
            AddCircle(body, size, isSensor, category, mask);
            AddCircle(body, colliderSize, isSensor: true, CollisionMaskEx.ToCategoryBits(enemyType), HeroAndWeapons);
        }

        // UpdateToInitialFilter restores each fixture from its own tag. The loop must follow the
        // last fixture, since one without a tag would keep whatever filter it was given later.
        foreach (var fixture in body.FixtureList)
            fixture.Tag = new InitialFilter(fixture.CollisionCategories, fixture.CollidesWith);
        return Add(body, mass, category, mask);
    }

    public PhysicBody CreateObstacleBody(EntityId entity, Point2F position, ObstacleType type)
    {
        CollisionMask category = CollisionMaskEx.ToCategoryBits(type), mask = CollisionMaskEx.ToMask(type);
        var body = NewBody(entity, type.ToBodyType(), position, 0f);
        AddBox(body, constants.ObstacleSideSize / 2f, constants.ObstacleSideSize / 2f, isSensor: false, category, mask);
        return Add(body, 0f, category, mask);
    }

    /// <summary>A bullet finds creatures with a wide sensor and bounces off walls with a solid circle.</summary>
    public PhysicBody CreateBullet(
        EntityId entity, Point2F position, float radius, ActorType attacker, MoveAbility moveAbility, float weight, BulletCollisionType collisionType)
    {
        // Without this check SmallestSize would quietly turn a radius of zero into a tiny bullet.
        Contract.True(radius > float.Epsilon, ContractMessages.BulletRadiusMustBeGreeterThenZero);
        var (category, mask) = GetBulletFilter(attacker, moveAbility);
        mask = mask.Remove(ToMask(collisionType));
        // A bullet must have mass, as zero would make it static and it would not fly.
        var mass = weight > float.Epsilon ? weight : DefaultMass;
        var body = NewBody(entity, PhysicBodyOwnerType.Bullet, position, mass);
        // The mask is split between the circles: the sensor drops the surroundings, the solid one
        // drops Enemy and Player. With radius 0.5 the bullet hits an enemy at 0.6 but bounces off
        // a wall at 0.5. The returned record holds the undivided mask, so UpdatePhysicBody would
        // undo the split.
        AddCircle(body, 1.2f * radius, isSensor: true, category, mask.Remove(Surroundings));
        AddCircle(body, radius, isSensor: false, category, mask.Remove(CollisionMask.Enemy | CollisionMask.Player));
        return Add(body, mass, category, mask);
    }

    /// <summary>A sensor from the position towards the target.</summary>
    public PhysicBody CreateLineAttackBody(EntityId entity, Point2F position, Point2F target, float length, float width, ActorType actor)
    {
        var isEnemy = actor == ActorType.Enemy;
        var category = isEnemy ? CollisionMask.BulletEnemy : CollisionMask.BulletPlayer;
        var mask = isEnemy ? CollisionMask.Player : CollisionMask.Enemy;
        var body = NewBody(entity, PhysicBodyOwnerType.Bullet, position, DefaultMass);
        // The body turns about its position, so the box is shifted forward by half its length to
        // begin there. Length 4 and width 1 cover 0 to 4 along the way and 0.5 to each side.
        body.Rotation = MathHelpers.GetAngleRadian(position, target);
        AddBox(body, length / 2f, width / 2f, isSensor: true, category, mask, new Vector2(length / 2f, 0f));
        return Add(body, DefaultMass, category, mask);
    }

    /// <summary>A blade through the position.</summary>
    public PhysicBody CreateLineAbilityBody(EntityId entity, Point2F position, float radius, int additional)
    {
        var body = NewBody(entity, PhysicBodyOwnerType.PlayerAbility, position, DefaultMass);
        // AddBox takes half sides and the box is centred, so the blade reaches radius to both
        // sides.
        AddBox(body, radius, constants.SwordAbilityHeight, isSensor: true, CollisionMask.Ability, CollisionMask.Enemy);
        return Add(body, DefaultMass, CollisionMask.Ability, CollisionMask.Enemy);
    }

    /// <summary>A pair of balls on both sides of the position.</summary>
    public PhysicBody CreateBallAbilityBody(EntityId entity, Point2F position, float radius, float ballSize, int additional) =>
        CreateBalls(entity, PhysicBodyOwnerType.PlayerAbility, position, radius, ballSize, CollisionMask.Ability, CollisionMask.Enemy);

    /// <summary>
    /// The contact listener notes touches for bullets and for PlayerAbility, not for this owner
    /// type: a bullet that meets the shield records it in its own set.
    /// </summary>
    public PhysicBody CreateShieldBody(EntityId entity, Point2F position, float radius, float ballSize, int additional) =>
        CreateBalls(entity, PhysicBodyOwnerType.PlayerShield, position, radius, ballSize, CollisionMask.PlayerShield, CollisionMask.BulletEnemy);

    /// <summary>
    /// MoveThroughWalls drops WallObstacle but leaves World, so such a bullet still meets the outer
    /// walls. MoveThroughEnemy counts only on the heroes' side, and an attacker of another type
    /// gets a fixed mask whatever its ability.
    /// </summary>
    static (CollisionMask Category, CollisionMask Mask) GetBulletFilter(ActorType attacker, MoveAbility moveAbility)
    {
        var walls = (moveAbility & MoveAbility.MoveThroughWalls) == 0 ? CollisionMask.WallObstacle : 0;
        var enemies = (moveAbility & MoveAbility.MoveThroughEnemy) == 0 ? CollisionMask.Enemy : 0;
        return attacker switch
        {
            ActorType.Player or ActorType.Pet or ActorType.Buddy => (CollisionMask.BulletPlayer, CollisionMask.World | walls | enemies),
            ActorType.Enemy => (CollisionMask.BulletEnemy, CollisionMask.World | CollisionMask.Player | CollisionMask.Pet | CollisionMask.PlayerShield | walls),
            _ => (CollisionMask.Undefined, CollisionMask.World | CollisionMask.WallObstacle),
        };
    }

    /// <summary>
    /// Collects what the caller must remove: each flag that is set adds the category it refuses. An
    /// enemy's bullet with NoPlayerCollision thus still meets pets and shields.
    /// </summary>
    static CollisionMask ToMask(BulletCollisionType refused)
    {
        var mask = CollisionMask.Undefined;
        if ((refused & BulletCollisionType.NoPlayerCollision) != 0)
            mask |= CollisionMask.Player;
        if ((refused & BulletCollisionType.NoEnemyCollision) != 0)
            mask |= CollisionMask.Enemy;
        if ((refused & BulletCollisionType.NoPlayerShieldCollision) != 0)
            mask |= CollisionMask.PlayerShield;
        if ((refused & BulletCollisionType.NoPetCollision) != 0)
            mask |= CollisionMask.Pet;
        if ((refused & BulletCollisionType.NoBuddyCollision) != 0)
            mask |= CollisionMask.Buddy;
        return mask;
    }

    // Wall 0 covers the whole upper edge until the exit opens; walls 1 and 2 leave the gap free.
    void CreateWalls()
    {
        // Sizes are halves, followed by the centre. For a level 12 wide, halfDoor is 1.5: wall 1
        // ends at 6 - 1.5 = 4.5 and wall 2 begins at 12 + 1.5 - 6 = 7.5, which leaves a gap of 3.
        // Only wall 0 goes into exitWalls, the list that OpenExitDoor destroys.
        float w = width, h = height, thick = OverBounds, halfDoor = ExitDoorWidth / 2f;
        exitWalls.Add(CreateWall(w, thick, w / 2f, thick + h));
        CreateWall(w / 2f, thick, -halfDoor, thick + h);
        CreateWall(w / 2f, thick, w + halfDoor, thick + h);
        CreateWall(w, thick, w / 2f, -thick);
        CreateWall(thick, 2f * h, -thick, h / 2f);
        CreateWall(thick, 2f * h, thick + w, h / 2f);
    }

    GameBody CreateWall(float halfWidth, float halfHeight, float centerX, float centerY)
    {
        var wall = NewBody(EntityId.Empty, PhysicBodyOwnerType.World, new Point2F(centerX, centerY), 0f);
        AddBox(wall, halfWidth, halfHeight, isSensor: false, CollisionMask.World, WallMask);
        world.Add(wall);
        return wall;
    }

    /// <summary>
    /// Both balls belong to one body and lie on its own x axis, so turning the body swings them
    /// around the position, and they share one index and one set of contacts.
    /// </summary>
    PhysicBody CreateBalls(
        EntityId entity, PhysicBodyOwnerType type, Point2F position, float distance, float ballSize, CollisionMask category, CollisionMask mask)
    {
        var body = NewBody(entity, type, position, DefaultMass);
        AddCircle(body, ballSize, isSensor: true, category, mask, new Vector2(-distance, 0f));
        AddCircle(body, ballSize, isSensor: true, category, mask, new Vector2(distance, 0f));
        return Add(body, DefaultMass, category, mask);
    }

    GameBody NewBody(EntityId entity, PhysicBodyOwnerType type, Point2F position, float mass)
    {
        // The index freed last is used first. Otherwise both lists grow together, with bodies one
        // longer because of its empty slot 0: the first body gets index 1 and owners[0].
        if (!freeIndices.TryPop(out var index))
        {
            index = bodies.Count;
            bodies.Add(null);
            owners.Add(new PhysicBodyOwner(type));
        }

        // Bullets come and go all the time: an index keeps its record and its sets for the next body.
        var owner = owners[index - 1];
        // Every field has to be reset, or the new body would inherit stops and contacts from the
        // one before it. Whoever still holds the owner of a destroyed body sees it change into
        // that of its successor.
        owner.EntityId = entity;
        owner.Type = type;
        owner.StopOnTouchCategory = 0;
        owner.StopOnTouchMask = 0;
        owner.StopOnTouchCount = 0;
        owner.CanBeVelocityZero = false;
        owner.ExcludeList.Clear();
        owner.BeginContacts.Clear();

        // The mass only chooses the body type here; its value is set in Add.
        var body = new GameBody(index, owner) { Position = position.ToVec2(), BodyType = mass > 0f ? BodyType.Dynamic : BodyType.Static };
        bodies[index] = body;
        return body;
    }

    PhysicBody Add(GameBody body, float mass, CollisionMask category, CollisionMask mask)
    {
        // This has to come before the mass, because it computes the mass from the fixtures and
        // would overwrite the value. A fixture added after this method would do the same.
        body.FixedRotation = true;
        if (mass > 0f)
        {
            body.Mass = mass;
            // Has the library sweep a fast body against other moving bodies too, so that its solid
            // fixtures don't jump through them in one step.
            body.IsBullet = true;
            body.SleepingAllowed = false; // a sleeping sensor that is moved by hand notices nothing
        }

        world.Add(body);
        return new PhysicBody { Index = body.Index, Mask = mask, CategoryBits = category };
    }

    static void AddCircle(GameBody body, float radius, bool isSensor, CollisionMask category, CollisionMask mask, Vector2 offset = default) =>
        SetUp(body.CreateCircle(MathF.Max(radius, SmallestSize), 1f, offset), isSensor, category, mask);

    /// <summary>
    /// The library wants whole sides, hence the doubling; a half side of 0 becomes a side of 0.002.
    /// </summary>
    static void AddBox(GameBody body, float halfWidth, float halfHeight, bool isSensor, CollisionMask category, CollisionMask mask, Vector2 offset = default) =>
        SetUp(body.CreateRectangle(2f * MathF.Max(halfWidth, SmallestSize), 2f * MathF.Max(halfHeight, SmallestSize), 1f, offset), isSensor, category, mask);

    static void SetUp(Fixture fixture, bool isSensor, CollisionMask category, CollisionMask mask)
    {
        fixture.IsSensor = isSensor;
        fixture.Friction = 0f;
        // The casts carry the bits over unchanged, so CollisionMask must fit the library's
        // Category bit for bit.
        fixture.CollisionCategories = (Category)category;
        fixture.CollidesWith = (Category)mask;
    }
}
