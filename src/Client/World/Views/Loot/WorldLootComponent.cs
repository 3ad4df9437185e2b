using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>A thing that an enemy has dropped.</summary>
public sealed class WorldLootComponent : MonoPoolItem, IUpdate, IRehearsed
{
    public Transform RotateTransform { get; init; } = null!;
    public SceneObject? BackLight { get; init; }

    /// <summary>Degrees a second.</summary>
    public float AngularSpeed { get; set; }

    void IRehearsed.Rehearse() => BackLight?.Active = true;

    public void Update() =>
        RotateTransform.LocalRotation = Quaternion.Normalize(RotateTransform.LocalRotation * Angles.Turn(Vector3.UnitY * AngularSpeed * Clock.FrameTime));
}
