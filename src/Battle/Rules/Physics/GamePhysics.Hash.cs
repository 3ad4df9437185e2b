using nkast.Aether.Physics2D.Dynamics.Contacts;

namespace Kalvo.Engine.Game.Physics;

public sealed partial class GamePhysics
{
    /// <summary>
    /// The bodies, and their contacts in order with the impulses that the next step begins with. The library doesn't show a force
    /// that is yet to act: a knock-back counts a tick later, by where it has moved the body.
    /// </summary>
    internal void AddTo(StateHash hash)
    {
        hash.Add(bodies.Count);
        foreach (var index in freeIndices)
            hash.Add(index);
        foreach (var body in bodies)
            if (body is not null)
                Add(hash, body);
    }

    static void Add(StateHash hash, GameBody body)
    {
        hash.Add(body.Index);
        hash.Add(body.Position.X);
        hash.Add(body.Position.Y);
        hash.Add(body.Rotation);
        hash.Add(body.LinearVelocity.X);
        hash.Add(body.LinearVelocity.Y);
        hash.Add(body.AngularVelocity);
        hash.Add(body.Awake ? 1 : 0);
        foreach (var fixture in body.FixtureList)
        {
            hash.Add((int)fixture.CollisionCategories);
            hash.Add((int)fixture.CollidesWith);
        }

        hash.Add((long)body.Owner.EntityId);
        hash.Add((int)body.Owner.StopOnTouchMask);
        hash.Add(body.Owner.StopOnTouchCount);
        hash.Add(body.Owner.ExcludeList);
        hash.Add(body.Owner.BeginContacts);
        for (var edge = body.ContactList; edge is not null; edge = edge.Next)
            Add(hash, edge);
    }

    static void Add(StateHash hash, ContactEdge edge)
    {
        hash.Add(((GameBody)edge.Other).Index);
        hash.Add(edge.Contact.IsTouching ? 1 : 0);
        var manifold = edge.Contact.Manifold;
        for (var i = 0; i < manifold.PointCount; i++)
            hash.Add(manifold.Points[i].NormalImpulse);
    }
}
