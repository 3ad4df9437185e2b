using System.Globalization;

namespace Kalvo.Engine.Game.Objects;

/// <summary>A position with a height. Unlike <see cref="Point2F"/>, a NaN equals a NaN; length and order look at X and Y only.</summary>
[Serializable]
public struct Point3F(float x, float y, float z) : IEquatable<Point3F>, IComparable<Point3F>
{
    public static readonly Point3F Zero = new(0, 0, 0);

    public float X = x;
    public float Y = y;
    public float Z = z;

    public void SetTo(float x, float y, float z) => (X, Y, Z) = (x, y, z);
    public readonly Point3F Copy() => this;
    public readonly Point3F Clone() => this;

    public static Point3F operator +(Point3F a, Point3F b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
    public static Point3F operator -(Point3F a, Point3F b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);
    public static Point3F operator *(Point3F a, Point3F b) => new(a.X * b.X, a.Y * b.Y, a.Z * b.Z);
    public static Point3F operator /(Point3F a, Point3F b) => new(a.X / b.X, a.Y / b.Y, a.Z / b.Z);

    public static Point3F operator +(Point3F a, float s) => new(a.X + s, a.Y + s, a.Z + s);
    public static Point3F operator -(Point3F a, float s) => new(a.X - s, a.Y - s, a.Z - s);
    public static Point3F operator *(Point3F a, float s) => new(a.X * s, a.Y * s, a.Z * s);
    public static Point3F operator /(Point3F a, float s) => new(a.X / s, a.Y / s, a.Z / s);

    public static Point3F operator *(Point3F a, double s) => new((int)(a.X * s), (int)(a.Y * s), (int)(a.Z * s));
    public static Point3F operator /(Point3F a, double s) => new((int)(a.X / s), (int)(a.Y / s), (int)(a.Z / s));

    public static bool operator ==(Point3F a, Point3F b) => a.X.Equals(b.X) && a.Y.Equals(b.Y) && a.Z.Equals(b.Z);
    public static bool operator !=(Point3F a, Point3F b) => !(a == b);

    public static implicit operator Point2F(Point3F point) => new(point.X, point.Y);
    public static explicit operator Point3(Point3F point) => new((int)point.X, (int)point.Y, (int)point.Z);

    public readonly bool Equals(Point3F other) => this == other;
    public override readonly bool Equals(object? other) => other is Point3F point && this == point;
    public override readonly int GetHashCode() => (((Hash(X) * 397) ^ Hash(Y)) * 397) ^ Hash(Z);

    public readonly double GetLength() => Math.Sqrt(X * X + Y * Y);

    public static float Distance(Point3F a, Point3F b)
    {
        var (x, y, z) = (MathF.Abs(a.X - b.X), MathF.Abs(a.Y - b.Y), MathF.Abs(a.Z - b.Z));
        return MathF.Sqrt(x * x + y * y + z * z);
    }

    public readonly int CompareTo(Point3F other) => GetLength() > other.GetLength() ? 1 : -1;

    public override readonly string ToString() => FormattableString.Invariant($"[Point(x:{X}, y:{Y}), z:{Z}]");
    public readonly string ToString(string format) => format.Replace("{x}", Text(X)).Replace("{y}", Text(Y)).Replace("{z}", Text(Z));

    /// <summary>The bits of a float as a number, the same for both zeros.</summary>
    internal static int Hash(float value) => value == 0 ? 0 : BitConverter.SingleToInt32Bits(value);

    internal static string Text(float value) => value.ToString(CultureInfo.InvariantCulture);
}
