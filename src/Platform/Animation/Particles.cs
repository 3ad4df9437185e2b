using System.Numerics;
using System.Runtime.InteropServices;

namespace Platform;

/// <summary>A value that each particle draws anew between two bounds.</summary>
public readonly record struct Spread(float Low, float High)
{
    public static implicit operator Spread(float value) => new(value, value);

    public float Draw(Random random) => Low + (High - Low) * random.NextSingle();
}

/// <summary>Where particles begin. All are 1 wide before <see cref="Particles.ShapeScale"/>; a cone sends them forward, the others outward.</summary>
public enum ParticleSource { Point, Sphere, Circle, Cone, Box }

public struct Particle
{
    public Vector3 Position, Velocity, Size;
    public Colour Colour;
    public float Age, Life, Angle, Spin;
}

/// <summary>
/// Many small pictures that fly, grow, fade and vanish. They play while the component is enabled; switching it off and on begins anew.
/// </summary>
public class Particles : Renderer, IAnimated
{
    static readonly List<Particles> below = [];

    readonly Random random = new();
    readonly List<Particle> living = [];
    float time, due;
    bool emitting;

    /// <summary>Whether it runs on real time instead of the game's, and so goes on over a paused battle.</summary>
    public bool RealTime { get; set; }

    /// <summary>How long particles are sent out; once, or again and again.</summary>
    public float Duration { get; set; } = 1;
    public bool Loops { get; set; }
    public float Delay { get; set; }

    /// <summary>How many are sent out at once at the beginning, and how many in each second.</summary>
    public int Burst { get; set; }
    public float Rate { get; set; }

    /// <summary>No more than this many live at a time.</summary>
    public int MaxParticles { get; set; } = 200;

    public ParticleSource Source { get; set; }
    public Vector3 ShapeScale { get; set; } = Vector3.One;

    /// <summary>How far a cone opens, in degrees from its axis.</summary>
    public float Opening { get; set; } = 25;

    public Spread Life { get; set; } = 1;
    public Spread Speed { get; set; } = 1;

    /// <summary>A factor on the start size, to make them differ.</summary>
    public Spread Scale { get; set; } = 1;
    public Vector3 StartSize { get; set; } = Vector3.One;

    /// <summary>Degrees at the start, and degrees a second.</summary>
    public Spread Angle { get; set; }
    public Spread Spin { get; set; }

    public Colour StartColour { get; set; } = Colour.White;

    /// <summary>Acceleration, in the world, and the share of speed lost in a second.</summary>
    public Vector3 Gravity { get; set; }
    public float Drag { get; set; }

    /// <summary>Whether they hop on the ground instead of falling through it.</summary>
    public bool Bounces { get; set; }

    /// <summary>The object that particles in the world fly to, from a share of their life on; they arrive as it ends.</summary>
    public Transform? Goal { get; set; }
    public float SeeksFrom { get; set; } = 1;

    /// <summary>Factors over a particle's life, which runs from 0 to 1.</summary>
    public Curve? SizeOverLife { get; set; }
    public Curve? AlphaOverLife { get; set; }

    /// <summary>A factor on the colour that passes evenly through these over a particle's life.</summary>
    public Colour[] ColourOverLife { get; set; } = [];

    /// <summary>Whether particles stay behind in the world or move with the object.</summary>
    public bool InWorld { get; set; } = true;

    /// <summary>The picture; without one each is a soft dot.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>How far each is drawn out along its flight, in seconds of it.</summary>
    public float Stretch { get; set; }

    /// <summary>All that live now, in the world or, without <see cref="InWorld"/>, in the object's space. <see cref="Look"/> tells how each shows.</summary>
    public ReadOnlySpan<Particle> Now => CollectionsMarshal.AsSpan(living);

    /// <summary>Still sending out, or still showing some.</summary>
    public bool IsPlaying => emitting || living.Count > 0;

    public override Box LocalBounds
    {
        get
        {
            if (living.Count == 0)
                return default;

            var (lower, upper) = (living[0].Position, living[0].Position);
            foreach (ref readonly var particle in Now)
            {
                lower = Vector3.Min(lower, particle.Position - particle.Size / 2);
                upper = Vector3.Max(upper, particle.Position + particle.Size / 2);
            }

            var box = Box.Between(lower, upper);
            return InWorld && Matrix4x4.Invert(Transform.World, out var back) ? box.Moved(back) : box;
        }
    }

    /// <summary>Begins to send out particles, unless it does already.</summary>
    public void Play(bool children = true)
    {
        foreach (var one in Affected(children))
        {
            if (one.emitting)
                continue;

            one.emitting = true;
            one.time = -one.Delay;
            one.due = one.Burst;
        }
    }

    /// <summary>Sends out no more particles; those that live go on.</summary>
    public void Stop(bool children = true)
    {
        foreach (var one in Affected(children))
            one.emitting = false;
    }

    /// <summary>Removes all particles that live.</summary>
    public void Clear(bool children = true)
    {
        foreach (var one in Affected(children))
            one.living.Clear();
    }

    /// <summary>Size and colour of a particle at its age.</summary>
    public (Vector3 Size, Colour Colour) Look(in Particle particle)
    {
        var age = particle.Life > 0 ? Math.Clamp(particle.Age / particle.Life, 0, 1) : 1;
        var colour = ColourOverLife.Length > 0 ? particle.Colour * Colour.Along(ColourOverLife, age) : particle.Colour;
        return (particle.Size * (SizeOverLife?.At(age) ?? 1), colour.Fade(AlphaOverLife?.At(age) ?? 1));
    }

    internal override void RunningChanged()
    {
        base.RunningChanged();
        living.Clear();
        emitting = false;
        if (Running)
            Play(children: false);
    }

    List<Particles> Affected(bool children)
    {
        Object.GetAll(below, children ? Find.Children | Find.Inactive : Find.Own);
        return below;
    }

    void IAnimated.Animate()
    {
        var seconds = RealTime ? Clock.RealFrameTime : Clock.FrameTime;
        Age(seconds);
        if (!emitting)
            return;

        time += seconds;
        if (time < 0)
            return;

        if (time >= Duration && !Loops)
            emitting = false;
        due += Rate * Math.Min(seconds, time);
        if (Loops && time >= Duration)
        {
            time -= Duration;
            due += Burst;
        }

        for (; due >= 1; due--)
            if (living.Count < MaxParticles)
                living.Add(Begin());
    }

    void Age(float seconds)
    {
        living.RemoveAll(static p => p.Age >= p.Life);
        var slowing = MathF.Pow(Math.Clamp(1 - Drag, 0, 1), seconds);
        foreach (ref var particle in CollectionsMarshal.AsSpan(living))
        {
            particle.Age += seconds;
            particle.Angle += particle.Spin * seconds;
            if (SeeksFrom < 1 && particle.Age > particle.Life * SeeksFrom && Goal.Live() is { } goal)
            {
                Seek(ref particle, goal.Position, seconds);
                continue;
            }

            particle.Velocity = (particle.Velocity + Gravity * seconds) * slowing;
            particle.Position += particle.Velocity * seconds;
            if (Bounces)
                Bounce(ref particle);
        }
    }

    /// <summary>Slowly at first and ever faster: the way that is left shrinks as 1 less the square of the time.</summary>
    void Seek(ref Particle particle, Vector3 goal, float seconds)
    {
        var (start, span) = (particle.Life * SeeksFrom, particle.Life * (1 - SeeksFrom));
        var (before, now) = (Left(particle.Age - seconds), Left(particle.Age));
        particle.Position = Vector3.Lerp(goal, particle.Position, before > 0 ? now / before : 0);

        float Left(float age) => 1 - MathF.Pow(Math.Clamp((age - start) / span, 0, 1), 2);
    }

    static void Bounce(ref Particle particle)
    {
        const float kept = 0.45f;
        var lowest = particle.Size.Y / 2;
        if (particle.Position.Y >= lowest || particle.Velocity.Y >= 0)
            return;

        particle.Position.Y = lowest;
        particle.Velocity *= new Vector3(kept, -kept, kept);
        particle.Spin *= kept;
    }

    Particle Begin()
    {
        var (place, way) = Source switch
        {
            ParticleSource.Cone => Cone(),
            ParticleSource.Circle => Outward(Flat(Sphere())),
            ParticleSource.Box => (new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) - new Vector3(0.5f), Vector3.UnitZ),
            ParticleSource.Sphere => Outward(Sphere()),
            _ => (Vector3.Zero, Vector3.Normalize(Sphere() + new Vector3(0, 1e-6f, 0))),
        };
        place *= ShapeScale;
        if (InWorld)
        {
            place = Transform.ToWorld(place);
            way = Vector3.Transform(way, Transform.Rotation);
        }

        return new Particle
        {
            Position = place,
            Velocity = way * Speed.Draw(random),
            Size = StartSize * Scale.Draw(random),
            Colour = StartColour,
            Life = Life.Draw(random),
            Angle = Angle.Draw(random),
            Spin = Spin.Draw(random),
        };
    }

    Vector3 Sphere()
    {
        while (true)
        {
            var point = new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 2 - Vector3.One;
            if (point.LengthSquared() <= 1)
                return point / 2;
        }
    }

    static Vector3 Flat(Vector3 point) => point with { Y = 0 };

    static (Vector3, Vector3) Outward(Vector3 point) => (point, point == Vector3.Zero ? Vector3.UnitY : Vector3.Normalize(point));

    (Vector3, Vector3) Cone()
    {
        var (around, aside) = (random.NextSingle() * MathF.Tau, MathF.Sqrt(random.NextSingle()));
        var ring = new Vector3(MathF.Cos(around), MathF.Sin(around), 0) * aside;
        return (ring / 2, Vector3.Normalize(ring * MathF.Tan(Opening * MathF.PI / 180) + Vector3.UnitZ));
    }
}
