using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Physics.Providers;
using nkast.Aether.Physics2D.Collision;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Dynamics;
using nkast.Aether.Physics2D.Dynamics.Contacts;
using World = nkast.Aether.Physics2D.Dynamics.World;

namespace Kalvo.Engine.Game.Physics;

/// <summary>
/// The rigid bodies of a battle: a room without gravity between solid walls, advanced one step in every tick, the same to
/// the bit on every run. Only the rules of the battle make bodies here: one body more, even a destroyed one, changes the
/// order in which others are found.
/// </summary>
public sealed partial class GamePhysics
{
    /// <summary>How thick the walls around the level are, and half of how far beyond it a body may get.</summary>
    public readonly float OverBounds = 10f;

    /// <summary>How far behind the level's upper edge the exit lies.</summary>
    public readonly float ExitDoorDepth = 4f;

    public readonly float ExitDoorWidth = 3f;
    public readonly float ExitDoorHeight = 7f;

    /// <summary>The mass of a bullet that has no weight of its own.</summary>
    public readonly float DefaultMass = 0.1f;

    readonly ConstantDescription constants;
    readonly float width, height;
    readonly World world;
    readonly List<GameBody?> bodies = new(96) { null }; // index 0 never names a body
    readonly List<PhysicBodyOwner> owners = new(96); // from index 1 on
    readonly Stack<int> freeIndices = new(32);
    readonly List<GameBody> exitWalls = new(1);
    readonly RayCastReportFixtureDelegate onRayHit;
    GameBody? exitDoor;
    bool isBegan;

    RaycastResult[] rayResults = [];
    int rayCount, rayMaximum, rayCategory, rayMask;

    public GamePhysics(GameState gameState, EngineContext context)
    {
        constants = gameState.DescriptionsProvider.Constants;
        (width, height) = (gameState.Width, gameState.Height);
        onRayHit = OnRayHit;
        World = new Box2DFactory().CreateWorld();
        world = World.As<World>()!;
        world.ContactManager.BeginContact = GamePhysicContactListener.BeginContact;
        world.ContactManager.EndContact = GamePhysicContactListener.EndContact;
        world.ContactManager.PreSolve = (Contact contact, ref Manifold _) => GamePhysicContactListener.FlattenCoveredCorner(contact);
        CreateWalls();
        Step();
    }

    public AbstractWorld World { get; }

    public bool IsExitDoorOpened => exitDoor != null;

    /// <summary>All bodies, for tests and debug views. They may be looked at only.</summary>
    public IEnumerable<GameBody> Bodies => bodies.OfType<GameBody>();

    public void Begin() => isBegan = true;

    public void Calculate()
    {
        Contract.True(isBegan);
        Step();
    }

    /// <summary>Heroes stand still unless the next tick moves them again.</summary>
    public void End()
    {
        Contract.True(isBegan);
        foreach (var body in bodies)
            if (body?.Owner.Type == PhysicBodyOwnerType.Player)
                body.LinearVelocity = Vector2.Zero;
        isBegan = false;
    }

    /// <summary>Empties the sets, so that they hold only what the next step finds.</summary>
    public void ClearBeginContacts()
    {
        foreach (var body in bodies)
            body?.Owner.BeginContacts.Clear();
    }

    /// <summary>Opens the gap in the upper wall and puts the exit behind it.</summary>
    public void OpenExitDoor()
    {
        Contract.True(isBegan);
        if (exitDoor != null)
            return;

        var middle = new Point2F(width / 2f, height + ExitDoorHeight + ExitDoorDepth);
        exitDoor = NewBody(EntityId.Empty, PhysicBodyOwnerType.ExitDoorSensor, middle, 0f);
        AddBox(exitDoor, ExitDoorWidth / 2f, ExitDoorHeight, isSensor: true, CollisionMask.World, CollisionMask.All);
        world.Add(exitDoor);
        foreach (var wall in exitWalls)
            Destroy(wall.Index);
        exitWalls.Clear();
    }

    /// <summary>Ends the body's contacts and removes it; its index goes to the next new body.</summary>
    public void Destroy(PhysicBody body) => Destroy(body.Index);

    /// <summary>The body of a component; it must exist.</summary>
    public GameBody GetBody(PhysicBody body) => bodies[body.Index]!;

    public GameBody? GetBody(int index) => bodies[index];

    public void SetLinearVelocity(PhysicBody body, Point2F velocity) => GetBody(body).LinearVelocity = velocity.ToVec2();

    public void MoveAndRotateTo(PhysicBody body, Point2F position, float angle) => GetBody(body).SetTransform(position.ToVec2(), angle);

    public void UpdatePositionPhysicBody(PhysicBody body, Point2F position)
    {
        var moved = GetBody(body);
        moved.Awake = true;
        moved.Position = position.ToVec2();
    }

    /// <summary>Whether the body has left the level for good.</summary>
    public bool IsOutOfBounds(GameBody body)
    {
        var (position, margin) = (body.Position, 2f * OverBounds);
        return position.X < -margin || position.Y < -margin || position.X > width + margin || position.Y > height + margin;
    }

    public void SetCollisionCategory(PhysicBody body, CollisionMask category, CollisionMaskUpdate update)
    {
        var target = GetBody(body);
        if (update == CollisionMaskUpdate.Last)
            target.Main.CollisionCategories = (Category)category;
        else
            foreach (var fixture in target.FixtureList)
                fixture.CollisionCategories = (Category)category;
    }

    public void SetCollisionMask(PhysicBody body, CollisionMask mask, CollisionMaskUpdate update)
    {
        var target = GetBody(body);
        if (update == CollisionMaskUpdate.Last)
            target.Main.CollidesWith = (Category)mask;
        else
            foreach (var fixture in target.FixtureList)
                fixture.CollidesWith = (Category)mask;
    }

    /// <summary>Gives the body the category and the mask of its record.</summary>
    public void UpdatePhysicBody(PhysicBody body, CollisionMaskUpdate update)
    {
        SetCollisionCategory(body, body.CategoryBits, update);
        SetCollisionMask(body, body.Mask, update);
    }

    /// <summary>Gives the fixtures of an enemy the filters they were made with.</summary>
    public void UpdateToInitialFilter(PhysicBody body)
    {
        foreach (var fixture in GetBody(body).FixtureList)
            if (fixture.Tag is InitialFilter initial)
            {
                fixture.CollisionCategories = initial.Category;
                fixture.CollidesWith = initial.Mask;
            }
    }

    /// <summary>Appends the owners of that type whose bodies are near or, if asked, touch this one; the newest contact first.</summary>
    public void GetContacts(PhysicBody body, PhysicBodyOwnerType filter, EntityList result, bool isTouching) =>
        GetContacts(body, filter, (CollisionMask)(-1), result, isTouching);

    /// <summary>Appends only those whose fixture belongs to one of these categories.</summary>
    public void GetContacts(PhysicBody body, PhysicBodyOwnerType filter, CollisionMask mask, EntityList result, bool isTouching)
    {
        for (var edge = GetBody(body).ContactList; edge != null; edge = edge.Next)
        {
            var owner = ((GameBody)edge.Other).Owner;
            if (owner.Type != filter || (isTouching && !edge.Contact.IsTouching))
                continue;

            var fixture = edge.Contact.FixtureA.Body == edge.Other ? edge.Contact.FixtureA : edge.Contact.FixtureB;
            if (((int)fixture.CollisionCategories & (int)mask) != 0 && !result.Contains(owner.EntityId))
                result.Add(owner.EntityId);
        }
    }

    /// <summary>Whether the body is near one of that owner type.</summary>
    public bool IsContactedWith(PhysicBody body, PhysicBodyOwnerType type)
    {
        for (var edge = GetBody(body).ContactList; edge != null; edge = edge.Next)
            if (((GameBody)edge.Other).Owner.Type == type)
                return true;
        return false;
    }

    /// <summary>Whether the boxes around the newest fixtures of both bodies overlap.</summary>
    public bool IsCollidedFast(PhysicBody a, PhysicBody b)
    {
        FixtureCollection listA = GetBody(a).FixtureList, listB = GetBody(b).FixtureList;
        Fixture fixtureA = listA[listA.Count - 1], fixtureB = listB[listB.Count - 1];
        return fixtureA.ProxyCount > 0 && fixtureB.ProxyCount > 0
            && world.ContactManager.BroadPhase.TestOverlap(fixtureA.Proxies[0].ProxyId, fixtureB.Proxies[0].ProxyId);
    }

    public bool IsContacted(PhysicBody a, PhysicBody b)
    {
        if (!IsCollidedFast(a, b))
            return false;

        var other = GetBody(b);
        for (var edge = GetBody(a).ContactList; edge != null; edge = edge.Next)
            if (edge.Other == other)
                return true;
        return false;
    }

    /// <summary>
    /// Finds the shapes on the way that would touch a body of this category and mask, the nearest first, and returns their
    /// number. Shapes in which the way begins do not count.
    /// </summary>
    public int Raycast(Segment segment, RaycastResult[] results, int maximumCount, CollisionMask category, CollisionMask mask)
    {
        Contract.True(results.Length >= maximumCount);
        rayResults = results;
        rayMaximum = maximumCount;
        rayCount = 0;
        rayCategory = (int)category;
        rayMask = (int)mask;
        if (segment.P1 != segment.P2)
            world.RayCast(onRayHit, segment.P1.ToVec2(), segment.P2.ToVec2());
        return rayCount;
    }

    void Step() => World.Step(1f / constants.TicksPerSecond);

    void Destroy(int index)
    {
        var body = bodies[index]!;
        freeIndices.Push(index);
        bodies[index] = null;
        world.Remove(body);
    }

    float OnRayHit(Fixture fixture, Vector2 point, Vector2 normal, float fraction)
    {
        const float goOn = -1f;
        if (((int)fixture.CollisionCategories & rayMask) == 0 || ((int)fixture.CollidesWith & rayCategory) == 0)
            return goOn;

        var hit = new RaycastResult(fixture, point.ToPoint2F(), normal.ToPoint2F(), fraction);
        if (rayCount < rayMaximum)
            rayCount++;
        else if (rayMaximum == 0 || !IsNearer(hit, rayResults[rayMaximum - 1]))
            return goOn;

        var slot = rayCount - 1;
        for (; slot > 0 && IsNearer(hit, rayResults[slot - 1]); slot--)
            rayResults[slot] = rayResults[slot - 1];
        rayResults[slot] = hit;
        return goOn;
    }

    // Two boxes hit at their joint are equally far: the lower index comes first.
    static bool IsNearer(in RaycastResult a, in RaycastResult b) =>
        a.Lambda < b.Lambda || (a.Lambda == b.Lambda && a.Body.Index < b.Body.Index);

    sealed record InitialFilter(Category Category, Category Mask);
}
