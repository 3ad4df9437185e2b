using System.Numerics;

/// <summary>Offered to authors: a place in space with the precision of a double.</summary>
public struct DVector3(double x, double y, double z)
{
    public double x = x;
    public double y = y;
    public double z = z;

    /// <summary>The whole part of each component.</summary>
    public readonly DVector3 AsInteger => new((int)x, (int)y, (int)z);

    /// <summary>What <see cref="AsInteger"/> leaves; negative for a negative component.</summary>
    public readonly DVector3 AsDecimal => this - AsInteger;

    public static DVector3 operator +(DVector3 a, DVector3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static DVector3 operator -(DVector3 a, DVector3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static DVector3 operator *(DVector3 a, double by) => new(a.x * by, a.y * by, a.z * by);
    public static DVector3 operator /(DVector3 a, double by) => new(a.x / by, a.y / by, a.z / by);

    public static implicit operator Vector3(DVector3 v) => v.ToVector3();
    public static implicit operator DVector3(Vector3 v) => new(v.X, v.Y, v.Z);

    public readonly Vector3 ToVector3() => new((float)x, (float)y, (float)z);
    public readonly override string ToString() => $"{x}, {y}, {z}";

    public static DVector3 Lerp(DVector3 a, DVector3 b, double t) => a + (b - a) * Clamp01(t);
    public static double Clamp01(double value) => Utils.Math2.Clamp01(value);
}
