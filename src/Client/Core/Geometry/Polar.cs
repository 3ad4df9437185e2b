using System.Numerics;

namespace Utils;

/// <summary>Places around a centre on the ground: angle 0 is ahead (+z), and it turns to the right (+x).</summary>
public static class Polar
{
    public static Vector3 PolarOffsetXZ(float rad, float distance) => new(MathF.Sin(rad) * distance, 0, MathF.Cos(rad) * distance);
    public static Vector3 PolarOffsetXZDegree(float degree, float distance) => PolarOffsetXZ(degree * 0.017453292f, distance);
}
