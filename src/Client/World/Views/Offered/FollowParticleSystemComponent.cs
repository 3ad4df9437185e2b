using System.Numerics;

namespace Game.Worlds.Components;

/// <summary>Offered to templates: an aim line as particles that are as long as the line.</summary>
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
