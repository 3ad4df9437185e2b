using System.Numerics;
using Platform;

namespace Game.Worlds.Components.Enemies;

/// <summary>Offered to templates: rolls an upright blade along its way, mirrored so that its teeth lead.</summary>
public sealed class SawRotatorComponent : Component, IUpdate
{
    Vector3 lastPosition;

    /// <summary>Degrees for each cell of the way.</summary>
    public float RotationSpeed { get; init; } = 270;

    public void Update()
    {
        var way = Transform.Position - lastPosition;
        lastPosition = Transform.Position;
        Transform.LocalRotation *= Angles.Turn(new Vector3(-way.Z, 0, way.X) * RotationSpeed);
        Transform.LocalScale = new Vector3(way.X < 0 ? -1 : 1, 1, way.Z < 0 ? 1 : -1);
    }

    protected override void OnEnabled()
    {
        Transform.LocalRotation = Quaternion.Identity;
        lastPosition = Transform.Position;
    }
}

/// <summary>Offered to templates: sends a wave through a row of spikes, its children, while the row moves.</summary>
public sealed class SpikeAnimatorComponent : Component, IUpdate
{
    public float Min { get; init; } = -0.2f;
    public float Max { get; init; } = 0.1f;
    public float Speed { get; init; } = 10;

    public void Update()
    {
        var (spikes, place) = (Transform.Children, Transform.Position);
        for (var i = 0; i < spikes.Count; i++)
        {
            var wave = MathF.Cos(MathF.PI / spikes.Count * i + (place.X + place.Z) * Speed);
            spikes[i].Position = spikes[i].Position with { Y = float.Lerp(Min, Max, (wave + 1) / 2) };
        }
    }
}
