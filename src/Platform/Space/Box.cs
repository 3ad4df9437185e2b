using System.Numerics;

namespace Platform;

/// <summary>An upright box in space.</summary>
public readonly record struct Box(Vector3 Centre, Vector3 Size)
{
    public Vector3 Lower => Centre - Size / 2;
    public Vector3 Upper => Centre + Size / 2;

    public static Box Between(Vector3 lower, Vector3 upper) => new((lower + upper) / 2, upper - lower);

    public Vector3 Corner(int number) => Centre + Size / 2 * new Vector3((number & 1) == 0 ? -1 : 1, (number & 2) == 0 ? -1 : 1, (number & 4) == 0 ? -1 : 1);

    /// <summary>The smallest upright box round this one after a change of place.</summary>
    public Box Moved(in Matrix4x4 by)
    {
        var half = Size / 2;
        var reach = new Vector3(
            MathF.Abs(by.M11) * half.X + MathF.Abs(by.M21) * half.Y + MathF.Abs(by.M31) * half.Z,
            MathF.Abs(by.M12) * half.X + MathF.Abs(by.M22) * half.Y + MathF.Abs(by.M32) * half.Z,
            MathF.Abs(by.M13) * half.X + MathF.Abs(by.M23) * half.Y + MathF.Abs(by.M33) * half.Z);
        return new(Vector3.Transform(Centre, by), reach * 2);
    }

    /// <summary>How far along the ray the box begins; null when the ray misses it. 0 when the ray starts inside.</summary>
    public float? Hit(Ray ray)
    {
        var (near, far) = (0f, float.PositiveInfinity);
        for (var axis = 0; axis < 3; axis++)
        {
            var (start, way) = (ray.Origin[axis], ray.Direction[axis]);
            if (MathF.Abs(way) < 1e-9f)
            {
                if (start < Lower[axis] || start > Upper[axis])
                    return null;
                continue;
            }

            var (a, b) = ((Lower[axis] - start) / way, (Upper[axis] - start) / way);
            (near, far) = (MathF.Max(near, MathF.Min(a, b)), MathF.Min(far, MathF.Max(a, b)));
        }

        return near <= far ? near : null;
    }
}
