using System.Numerics;
using Platform;
using Platform.Rooms;

namespace Game.Worlds.Components;

[Flags]
public enum Axis3 { X = 1, Y = 2, Z = 4 }

/// <summary>A piece of an environment that follows the size of the level, in cells.</summary>
public abstract class LevelEnvironmentElementComponent : Component
{
    public abstract void SetSize(int width, int height);
}

/// <summary>The ground with all that grows round it. Each level gets other details.</summary>
public sealed class LevelBackgroundElementEnvironmentComponent : LevelEnvironmentElementComponent
{
    public Room Room { get; init; } = null!;

    public override void SetSize(int width, int height)
    {
        (Room.Width, Room.Height) = (width, height);
        Room.Seed++;
    }
}

/// <summary>Stands at the far edge of the room, or so far behind it.</summary>
public sealed class LevelTopElementEnvironmentComponent : LevelEnvironmentElementComponent
{
    public bool IsPerspective { get; init; } = true;
    public float Offset { get; init; }

    public override void SetSize(int width, int height) =>
        Transform.LocalPosition = Transform.LocalPosition with { Z = IsPerspective ? Offset + height : Offset - height };
}

/// <summary>Particles that drift over the whole room.</summary>
public sealed class LevelParticleElementEnvironmentComponent : LevelEnvironmentElementComponent
{
    /// <summary>Which axes of the particles' source are as long as the room is wide, and which as it is deep.</summary>
    public sealed record Container(Particles Particle, Axis3 Width, Axis3 Height);

    public Container[] ParticleSystems { get; init; } = [];

    public override void SetSize(int width, int height)
    {
        Transform.LocalPosition = new Vector3(width / 2f, 0, height / 2f);
        foreach (var (particles, wide, deep) in ParticleSystems)
        {
            var old = particles.ShapeScale;
            particles.ShapeScale = new Vector3(Length(Axis3.X, old.X), Length(Axis3.Y, old.Y), Length(Axis3.Z, old.Z));

            float Length(Axis3 axis, float unchanged) => deep.HasFlag(axis) ? height : wide.HasFlag(axis) ? width : unchanged;
        }
    }
}
