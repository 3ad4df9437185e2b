using System.Numerics;
using Platform;

namespace Game;

/// <summary>Moves layers of a picture against each other when the device is turned.</summary>
public sealed class PreloaderParalaxComponent : Component, IUpdate
{
    public Parallax[] ParallaxTransforms { get; init; } = [];
    public Vector2 MaxOffset { get; init; }

    /// <summary>Which two axes of the rotation count, from 1 to 6; any other number is none.</summary>
    public int Setup { get; init; } = 3;

    public Vector2 Value { get; private set; }

    /// <summary>Has the places of the layers read anew.</summary>
    public void Reset()
    {
        foreach (var layer in ParallaxTransforms)
            layer.LocalPosition = null;
    }

    public void Update()
    {
        var rate = Device.RotationRate;
        Value = Vector2.Clamp(Value + Setup switch
        {
            1 => new(rate.X, rate.Y),
            2 => new(rate.X, rate.Z),
            3 => new(rate.Y, rate.X),
            4 => new(rate.Y, rate.Z),
            5 => new(rate.Z, rate.X),
            6 => new(rate.Z, rate.Y),
            _ => Vector2.Zero,
        }, -MaxOffset, MaxOffset);

        foreach (var layer in ParallaxTransforms)
        {
            layer.LocalPosition ??= new(layer.Transform.LocalPosition.X, layer.Transform.LocalPosition.Y);
            layer.Transform.LocalPosition = new Vector3(layer.LocalPosition.Value + Value * layer.Scale, 0);
        }
    }

    public sealed class Parallax(Transform transform, Vector2 scale)
    {
        public Transform Transform => transform;
        public Vector2 Scale => scale;
        internal Vector2? LocalPosition;
    }
}
