using System.Numerics;
using Platform.Effects;

namespace Game.Worlds.Components;

/// <summary>The line along which an enemy is about to shoot.</summary>
public class FollowTargetComponent : LevelActorComponent
{
    /// <summary>Its lines run from its own place to its end, half a cell above the ground.</summary>
    public Effect? Line { get; init; }

    public virtual void Draw(Vector3 start, Vector3 end)
    {
        Line?.Transform.Position = start with { Y = 0 };
        Line?.End = end with { Y = 0 };
    }
}

/// <summary>Draws the line as particles that are as long as it is.</summary>
public sealed class FollowParticleSystemComponent : FollowTargetComponent
{
    /// <summary>Which of a particle's sizes is the line's length.</summary>
    public bool UseX { get; init; }

    public bool UseY { get; init; }

    public override void Draw(Vector3 start, Vector3 end)
    {
        var length = Vector3.Distance(start, end);
        foreach (var particles in ParticleSystems)
        {
            var size = particles.StartSize;
            particles.StartSize = new Vector3(UseX ? length : size.X, UseY ? length : size.Y, size.Z);
        }
        PlayParticles();
        Transform.LocalPosition = (start + end) / 2;
        Transform.LookAt(Transform.Position + end - start);
    }
}
