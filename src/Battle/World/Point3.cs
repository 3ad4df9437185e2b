namespace Kalvo.Engine.Game.Objects;

/// <summary>A cell with a height. Lengths and order look at X and Y only.</summary>
[Serializable]
public struct Point3(int x, int y, int z) : IEquatable<Point3>, IComparable<Point3>
{
    public static readonly Point3 Zero = new(0, 0, 0);

    public int X = x;
    public int Y = y;
    public int Z = z;

    public void SetTo(int x, int y, int z) => (X, Y, Z) = (x, y, z);
    public readonly Point3 Copy() => this;
    public readonly Point3 Clone() => this;

    public static Point3 operator +(Point3 a, Point3 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
    public static Point3 operator -(Point3 a, Point3 b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);
    public static Point3 operator *(Point3 a, Point3 b) => new(a.X * b.X, a.Y * b.Y, a.Z * b.Z);
    public static Point3 operator /(Point3 a, Point3 b) => new(Point2.Divide(a.X, b.X), Point2.Divide(a.Y, b.Y), Point2.Divide(a.Z, b.Z));

    public static Point3 operator +(Point3 a, int s) => new(a.X + s, a.Y + s, a.Z + s);
    public static Point3 operator -(Point3 a, int s) => new(a.X - s, a.Y - s, a.Z - s);
    public static Point3 operator *(Point3 a, int s) => new(a.X * s, a.Y * s, a.Z * s);
    public static Point3 operator /(Point3 a, int s) => new(Point2.Divide(a.X, s), Point2.Divide(a.Y, s), Point2.Divide(a.Z, s));

    public static Point3 operator *(Point3 a, double s) => new((int)(a.X * s), (int)(a.Y * s), (int)(a.Z * s));
    public static Point3 operator /(Point3 a, double s) => new((int)(a.X / s), (int)(a.Y / s), (int)(a.Z / s));

    public static bool operator ==(Point3 a, Point3 b) => a.X == b.X && a.Y == b.Y && a.Z == b.Z;
    public static bool operator !=(Point3 a, Point3 b) => !(a == b);

    public readonly bool Equals(Point3 other) => this == other;
    public override readonly bool Equals(object? other) => other is Point3 point && this == point;
    public override readonly int GetHashCode() => (((X * 397) ^ Y) * 397) ^ Z;

    public readonly double GetLength() => Math.Sqrt(X * X + Y * Y);
    public readonly int CompareTo(Point3 other) => GetLength() > other.GetLength() ? 1 : -1;

    public override readonly string ToString() => $"[Point3D(x:{X}, y:{Y}, z:{Z})]";
    public readonly string ToString(string format) => format.Replace("{x}", X.ToString()).Replace("{y}", Y.ToString()).Replace("{z}", Z.ToString());
}
