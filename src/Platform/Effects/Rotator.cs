using System.Numerics;

namespace Platform.Effects;

/// <summary>Turns its object for ever.</summary>
sealed class Rotator(Effect effect, Vector3 degreesPerSecond) : Component, IAnimated
{
    void IAnimated.Animate() =>
        Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Angles.Turn(degreesPerSecond * effect.FrameTime));
}
