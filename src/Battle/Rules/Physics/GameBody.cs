using Kalvo.Engine.Game.Objects;
using nkast.Aether.Physics2D.Dynamics;

namespace Kalvo.Engine.Game.Physics;

/// <summary>A rigid body of the battle, which knows its place in the table of bodies and what it stands for.</summary>
public sealed class GameBody(int index, PhysicBodyOwner owner) : Body
{
    public int Index { get; } = index;
    public PhysicBodyOwner Owner { get; } = owner;

    /// <summary>The fixture that changes of a body's filter go to: the one made first.</summary>
    public Fixture Main => FixtureList[0];
}

/// <summary>The way from one point to another.</summary>
public readonly record struct Segment(Point2F P1, Point2F P2);

/// <summary>A shape that a ray hits.</summary>
public readonly record struct RaycastResult(Fixture Fixture, Point2F HitPoint, Point2F Normal, float Lambda)
{
    public GameBody Body => (GameBody)Fixture.Body;
    public PhysicBodyOwnerType OwnerType => Body.Owner.Type;
}
