using Kalvo.Engine.Game.Objects;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Dynamics;
using nkast.Aether.Physics2D.Dynamics.Contacts;

namespace Kalvo.Engine.Game.Physics;

/// <summary>
/// Hears from the physics library which bodies begin and cease to touch. It notes them for bullets and for the bodies
/// that circle a hero, stops bullets, and makes them bounce off walls. While it runs, velocities may change; bodies may
/// be neither made, moved nor destroyed.
/// </summary>
static class GamePhysicContactListener
{
    const float CornerProbe = 0.01f;

    /// <summary>False refuses the contact: it does not count as touching, and the solver leaves it out of this step.</summary>
    public static bool BeginContact(Contact contact)
    {
        GameBody a = (GameBody)contact.FixtureA.Body, b = (GameBody)contact.FixtureB.Body;
        var isSolid = !contact.FixtureA.IsSensor && !contact.FixtureB.IsSensor;
        if (isSolid && !Bounce(contact, a, b))
            return false;

        if (a.Owner.Type == PhysicBodyOwnerType.Bullet)
            Touch(a, b, contact, contact.FixtureB);
        else if (a.Owner.Type == PhysicBodyOwnerType.PlayerAbility)
            a.Owner.BeginContacts.Add(b.Index);
        else if (b.Owner.Type == PhysicBodyOwnerType.Bullet)
            Touch(b, a, contact, contact.FixtureA);
        else if (b.Owner.Type == PhysicBodyOwnerType.PlayerAbility)
            b.Owner.BeginContacts.Add(a.Index);
        return true;
    }

    public static void EndContact(Contact contact)
    {
        GameBody a = (GameBody)contact.FixtureA.Body, b = (GameBody)contact.FixtureB.Body;
        if (a.Owner.Type == PhysicBodyOwnerType.PlayerAbility)
            a.Owner.BeginContacts.Remove(b.Index);

        if (a.Owner.Type == PhysicBodyOwnerType.Bullet)
            Leave(a, b, contact.FixtureB);
        else if (b.Owner.Type == PhysicBodyOwnerType.Bullet)
            Leave(b, a, contact.FixtureA);
        else if (b.Owner.Type == PhysicBodyOwnerType.PlayerAbility)
            b.Owner.BeginContacts.Remove(a.Index);
    }

    /// <summary>
    /// Where two boxes meet, a circle also feels the corner of the next box and would be turned aside. When a neighbour
    /// covers that corner, the wall is flat there. Of a box and a circle, the box is always fixture A.
    /// </summary>
    public static void FlattenCoveredCorner(Contact contact)
    {
        var normal = contact.Manifold.LocalNormal;
        if (contact.Manifold.PointCount == 0 || normal.X == 0f || normal.Y == 0f || contact.FixtureA.Body.BodyType != BodyType.Static)
            return;

        var circle = contact.FixtureB.Body;
        var corner = contact.FixtureA.Body.GetWorldPoint(contact.Manifold.LocalPoint);
        var below = new Vector2(circle.Position.X, corner.Y - MathF.CopySign(CornerProbe, normal.Y));
        var beside = new Vector2(corner.X - MathF.CopySign(CornerProbe, normal.X), circle.Position.Y);
        for (var edge = circle.ContactList; edge != null; edge = edge.Next)
        {
            var wall = edge.Contact.FixtureA;
            if (wall.IsSensor || wall.Body.BodyType != BodyType.Static)
                continue;

            if (wall.TestPoint(ref below))
                contact.Manifold.LocalNormal = new Vector2(0f, MathF.CopySign(1f, normal.Y));
            else if (wall.TestPoint(ref beside))
                contact.Manifold.LocalNormal = new Vector2(MathF.CopySign(1f, normal.X), 0f);
            else
                continue;
            return;
        }
    }

    // A bullet passes as many of the bodies that can stop it as it has bounces, and stops at the next.
    static void Touch(GameBody bullet, GameBody other, Contact contact, Fixture otherFixture)
    {
        var owner = bullet.Owner;
        if (!IsTouchedAlready(bullet, other, contact))
            owner.BeginContacts.Add(other.Index);
        if (CanStop(owner, otherFixture) && owner.StopOnTouchCount <= 0 && !owner.ExcludeList.Contains(other.Index))
            bullet.LinearVelocity = Vector2.Zero;
    }

    // Enemies are one shape within another. A bullet on its way through meets both, often in different ticks: one touch, one hit.
    static bool IsTouchedAlready(GameBody bullet, GameBody other, Contact begun)
    {
        for (var edge = bullet.ContactList; edge != null; edge = edge.Next)
            if (edge.Other == other && edge.Contact != begun && edge.Contact.IsTouching)
                return true;
        return false;
    }

    static void Leave(GameBody bullet, GameBody other, Fixture otherFixture)
    {
        var owner = bullet.Owner;
        owner.BeginContacts.Remove(other.Index);
        if (!CanStop(owner, otherFixture))
            return;

        owner.ExcludeList.Remove(other.Index);
        owner.StopOnTouchCount--;
    }

    static bool CanStop(PhysicBodyOwner bullet, Fixture other) => ((int)bullet.StopOnTouchMask & (int)other.CollisionCategories) != 0;

    // Mirrors a bullet's velocity before the solver sees it; the solver would let flat hits slide along the wall.
    // A bullet that already flies away has just bounced off a neighbouring box of the same wall: one bounce, one contact.
    static bool Bounce(Contact contact, GameBody a, GameBody b)
    {
        var isB = b.Owner.Type == PhysicBodyOwnerType.Bullet;
        if (!isB && a.Owner.Type != PhysicBodyOwnerType.Bullet)
            return true;

        FlattenCoveredCorner(contact);
        contact.GetWorldManifold(out var normal, out _); // from A to B
        var bullet = isB ? b : a;
        var along = bullet.LinearVelocity.Dot(normal);
        if (isB ? along > 0f : along < 0f)
            return false;

        bullet.LinearVelocity -= 2f * along * normal;
        return true;
    }
}
