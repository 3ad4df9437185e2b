using System.Numerics;

namespace Desktop.Scenes;

/// <summary>
/// How a figure stands towards the eye. From as high as a battle's camera hangs, one would see little but the tops of heads, so figures lean
/// back until their faces show. They are sheared rather than turned: in the picture that looks the same, but all keeps its height, and the feet
/// stay on the ground.
/// </summary>
/// <param name="Lean">Moves the figure's points in the world.</param>
/// <param name="ToEye">Turns its normals into the picture's space: x right, y up, z towards the eye.</param>
readonly record struct Stance(Matrix4x4 Lean, Matrix4x4 ToEye)
{
    /// <summary>Figures lean until they are seen from this angle above the horizon, plus a small share of the angle by which the camera hangs higher.</summary>
    const float BestAngle = 33 * MathF.PI / 180, RemainingShare = 0.2f;

    /// <summary>A step towards the eye that doesn't show, and keeps a foot that sinks in a little from being cut off.</summary>
    const float Lift = 0.09f;

    public static readonly Stance Unlit = new(Matrix4x4.Identity, Matrix4x4.Identity);

    public static Stance Upright(Viewpoint viewpoint) => new(Matrix4x4.Identity, Axes(Vector3.Normalize(viewpoint.Right), viewpoint.Forward));

    public static Stance Leaning(Viewpoint viewpoint, Vector3 foot)
    {
        var (right, ray) = (Vector3.Normalize(viewpoint.Right), viewpoint.Ray(foot));
        var away = Vector3.Cross(right, Vector3.UnitY);
        var angle = MathF.Atan2(-ray.Y, Vector3.Dot(ray, away));
        if (angle <= BestAngle || ray.Y > -0.1f)
            return Upright(viewpoint);

        var (raySin, rayCos) = MathF.SinCos(angle);
        var (sin, cos) = MathF.SinCos(float.Lerp(BestAngle, angle, RemainingShare));
        var flatter = away * (sin / raySin - 1);
        var lean = Matrix4x4.Identity;
        lean.X += (flatter * away.X).AsVector4();
        lean.Y += (away * ((cos - rayCos) / raySin)).AsVector4();
        lean.Z += (flatter * away.Z).AsVector4();
        lean.Translation = foot - Vector3.TransformNormal(foot, lean) - ray * Lift;
        return new(lean, Axes(right, away * cos - Vector3.UnitY * sin));
    }

    static Matrix4x4 Axes(Vector3 right, Vector3 forward)
    {
        var up = Vector3.Cross(forward, right);
        return new(right.X, up.X, -forward.X, 0, right.Y, up.Y, -forward.Y, 0, right.Z, up.Z, -forward.Z, 0, 0, 0, 0, 1);
    }
}
