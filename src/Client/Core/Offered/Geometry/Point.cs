using System.Numerics;

namespace Utils;

/// <summary>Offered to authors: a cell or pixel. Every conversion from fractions cuts them off.</summary>
public struct Point(int x, int y) : IEquatable<Point>, IComparable<Point>, ICloneable
{
    public static readonly Point Zero = new(0, 0), One = new(1, 1);

    public int x = x;
    public int y = y;

    public Point(Point other) : this(other.x, other.y) { }

    public readonly float Length => MathF.Sqrt(SqrLength);
    public readonly int SqrLength => x * x + y * y;
    public readonly int Hash => x + y;

    public void SetTo(int x, int y) => (this.x, this.y) = (x, y);
    public void CopyFrom(Point other) => this = other;
    public void CopyFrom(PointF other) => (x, y) = ((int)other.x, (int)other.y);
    public readonly Point Copy() => this;
    public readonly object Clone() => this;

    /// <summary>Moves this point and returns where it is now.</summary>
    public Point Offset(int xOffset, int yOffset)
    {
        x += xOffset;
        y += yOffset;
        return this;
    }

    public static Point operator +(Point a, Point b) => new(a.x + b.x, a.y + b.y);
    public static Point operator -(Point a, Point b) => new(a.x - b.x, a.y - b.y);
    public static Point operator *(Point a, Point b) => new(a.x * b.x, a.y * b.y);
    public static Point operator *(Point a, int by) => new(a.x * by, a.y * by);
    public static Point operator *(Point a, float by) => new((int)(a.x * by), (int)(a.y * by));
    public static Point operator /(Point a, Point b) => new(Divide(a.x, b.x), Divide(a.y, b.y));
    public static Point operator /(Point a, int by) => new(Divide(a.x, by), Divide(a.y, by));
    public static Point operator /(Point a, float by) => new((int)(a.x / by), (int)(a.y / by));
    public static bool operator ==(Point a, Point b) => a.Equals(b);
    public static bool operator !=(Point a, Point b) => !a.Equals(b);

    public static implicit operator Vector2(Point point) => new(point.x, point.y);
    public static implicit operator Point(Vector2 vector) => new((int)vector.X, (int)vector.Y);

    public static float Distance(Point a, Point b) => (a - b).Length;

    /// <summary>The direction from one point to the other, in radians.</summary>
    public static float Angle(Vector2 from, Vector2 to) => MathF.Atan2(to.Y - from.Y, to.X - from.X);

    public readonly bool Equals(Point other) => x == other.x && y == other.y;
    public readonly bool Equals(int x, int y) => this.x == x && this.y == y;
    public readonly override bool Equals(object? other) => other is Point point && Equals(point);
    public readonly override int GetHashCode() => x * 397 ^ y;

    /// <summary>Points are ordered by their distance from zero.</summary>
    public readonly int CompareTo(Point other) => Length.CompareTo(other.Length);

    public readonly override string ToString() => $"[Point(x:{x}, y:{y})]";

    /// <summary>The text with "{x}" and "{y}" filled in.</summary>
    public readonly string ToString(string format) => format.Replace("{x}", x.ToString()).Replace("{y}", y.ToString());

    static int Divide(int value, int by) => by == 0 ? 0 : value / by;
}
