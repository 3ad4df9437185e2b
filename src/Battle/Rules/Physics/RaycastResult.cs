using Kalvo.Engine.Game.Objects;
using nkast.Aether.Physics2D.Dynamics;

namespace Kalvo.Engine.Game.Physics;

/// <summary>The way from one point to another.</summary>
public readonly record struct Segment(Point2F P1, Point2F P2);

/// <summary>A shape that a ray hits.</summary>
public readonly record struct RaycastResult(Fixture Fixture, Point2F HitPoint, Point2F Normal, float Lambda)
{
    public GameBody Body => (GameBody)Fixture.Body;
    public PhysicBodyOwnerType OwnerType => Body.Owner.Type;
}
