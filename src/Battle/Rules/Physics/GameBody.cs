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
