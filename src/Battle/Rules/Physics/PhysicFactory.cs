using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Dynamics;

namespace Kalvo.Engine.Game.Physics.Providers;

/// <summary>Makes the worlds of a physics library.</summary>
public abstract class PhysicFactory
{
    public abstract AbstractWorld CreateWorld();
}

public abstract class AbstractWorld
{
    public abstract void Step(float seconds);

    /// <summary>The library's own world, if it is of that type.</summary>
    public abstract T? As<T>() where T : class;
}

public sealed class Box2DFactory : PhysicFactory
{
    public override AbstractWorld CreateWorld() => new Box2DWorld();

    sealed class Box2DWorld : AbstractWorld
    {
        readonly World world = new(Vector2.Zero);

        // Every field counts: a forgotten AutoClearForces lets forces act for ever.
        SolverIterations iterations = new()
        {
            VelocityIterations = 5, PositionIterations = 4, TOIVelocityIterations = 5, TOIPositionIterations = 20, AutoClearForces = true,
        };

        public override void Step(float seconds) => world.Step(seconds, ref iterations);

        public override T? As<T>() where T : class => world as T;
    }
}
