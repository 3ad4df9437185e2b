using System.Numerics;

namespace Platform;

public enum Shape { Sphere, Capsule, Cylinder, Box, Quad }

/// <summary>
/// A simple body. All are 1 wide; capsule and cylinder are 2 high, the others 1. The quad is seen from its back, as by a camera that looks the same way.
/// </summary>
public class ShapeRenderer : Renderer
{
    public Shape Shape { get; set; }

    public override Box LocalBounds => new(Vector3.Zero, Shape switch
    {
        Shape.Capsule or Shape.Cylinder => new(1, 2, 1),
        Shape.Quad => new(1, 1, 0),
        _ => Vector3.One,
    });
}
