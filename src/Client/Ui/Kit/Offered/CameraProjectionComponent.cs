using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Offered to templates: gives a camera a projection between those of two others.</summary>
public sealed class CameraProjectionComponent : Component
{
    Matrix4x4 perspective, orthographic;

    public required Camera Perspective { get; init; }
    public required Camera Orthographic { get; init; }
    public required Camera Target { get; init; }

    public float Ratio { get; private set; }

    /// <summary>0 is the perspective projection, 1 the orthographic one.</summary>
    public void SetRatio(float ratio)
    {
        Ratio = Math.Clamp(ratio, 0, 1);
        Target.Projection = Matrix4x4.Lerp(perspective, orthographic, Ratio);
    }

    protected override void OnWake() => (perspective, orthographic) = (Perspective.Lens, Orthographic.Lens);
}
