using System.Numerics;

namespace Platform;

/// <summary>Between rotations and angles in degrees: x pitch, y yaw, z roll; roll is applied first, yaw last.</summary>
public static class Angles
{
    const float Degree = MathF.PI / 180;

    public static Quaternion Turn(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * Degree, degrees.X * Degree, degrees.Z * Degree);

    /// <summary>The angles of a rotation, each from 0 to 360.</summary>
    public static Vector3 Of(Quaternion q)
    {
        var sine = 2 * (q.W * q.X - q.Y * q.Z);
        if (MathF.Abs(sine) > 0.999999f)
            return Full(MathF.CopySign(MathF.PI / 2, sine), 2 * MathF.Atan2(q.Y, q.W), 0);

        return Full(
            MathF.Asin(sine),
            MathF.Atan2(2 * (q.X * q.Z + q.W * q.Y), 1 - 2 * (q.X * q.X + q.Y * q.Y)),
            MathF.Atan2(2 * (q.X * q.Y + q.W * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z)));
    }

    static Vector3 Full(float pitch, float yaw, float roll) => new(Full(pitch), Full(yaw), Full(roll));

    static float Full(float radians)
    {
        var degrees = radians / Degree % 360;
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
