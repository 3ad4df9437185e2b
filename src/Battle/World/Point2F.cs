using Compass = Kalvo.Engine.Game.Objects.Direction;

namespace Kalvo.Engine.Game.Objects;

/// <summary>
/// A position in cells. Everything is single precision, each operation rounded by itself, so that a battle repeats to the bit.
/// A trap: times or divided by a <c>double</c> gives whole numbers only, so one <c>0.5</c> instead of <c>0.5f</c> changes a rule.
/// </summary>
[Serializable]
public struct Point2F(float x, float y) : IEquatable<Point2F>, IComparable<Point2F>
{
    public static readonly Point2F Zero = new(0, 0);
    public static readonly Point2F Left = new(-1, 0);
    public static readonly Point2F Right = new(1, 0);
    public static readonly Point2F Top = new(0, -1);
    public static readonly Point2F Bottom = new(0, 1);
    public static readonly Point2F[] Directions = [Left, Right, Top, Bottom];

    public float X = x;
    public float Y = y;

    public static Point2F Direction(Compass direction) => direction switch
    {
        Compass.Bottom => Bottom,
        Compass.Left => Left,
        Compass.Right => Right,
        Compass.Top => Top,
        _ => Zero,
    };

    public void SetTo(float x, float y) => (X, Y) = (x, y);
    public readonly Point2F Copy() => this;
    public readonly Point2F Clone() => this;

    public static Point2F operator +(Point2F a, Point2F b) => new(a.X + b.X, a.Y + b.Y);
    public static Point2F operator -(Point2F a, Point2F b) => new(a.X - b.X, a.Y - b.Y);
    public static Point2F operator *(Point2F a, Point2F b) => new(a.X * b.X, a.Y * b.Y);
    public static Point2F operator /(Point2F a, Point2F b) => new(a.X / b.X, a.Y / b.Y);

    public static Point2F operator +(Point2F a, float s) => new(a.X + s, a.Y + s);
    public static Point2F operator -(Point2F a, float s) => new(a.X - s, a.Y - s);
    public static Point2F operator *(Point2F a, float s) => new(a.X * s, a.Y * s);
    public static Point2F operator *(float s, Point2F a) => a * s;
    public static Point2F operator /(Point2F a, float s) => new(a.X / s, a.Y / s);

    public static Point2F operator *(Point2F a, double s) => new((int)(a.X * s), (int)(a.Y * s));
    public static Point2F operator *(double s, Point2F a) => a * s;
    public static Point2F operator /(Point2F a, double s) => new((int)(a.X / s), (int)(a.Y / s));

    public static bool operator ==(Point2F a, Point2F b) => a.Equals(b.X, b.Y);
    public static bool operator !=(Point2F a, Point2F b) => !(a == b);

    public static explicit operator Point2(Point2F point) => new((int)point.X, (int)point.Y);
    public static explicit operator Point2F(Point2 point) => new(point.X, point.Y);

    public readonly bool Equals(Point2F other) => this == other;
    public readonly bool Equals(float x, float y) => MathF.Abs(X - x) < float.Epsilon && MathF.Abs(Y - y) < float.Epsilon;
    public override readonly bool Equals(object? other) => other is Point2F point && this == point;
    public override readonly int GetHashCode() => (int)(X * 397f) ^ (int)Y;

    public readonly float Length => MathF.Sqrt(X * X + Y * Y);
    public readonly double GetLength() => Math.Sqrt(X * X + Y * Y);

    public static double Distance(Point2F a, Point2F b)
    {
        var (x, y) = (MathF.Abs(a.X - b.X), MathF.Abs(a.Y - b.Y));
        return Math.Sqrt(x * x + y * y);
    }

    /// <summary>Orders by length and never answers 0: equal lengths give -1.</summary>
    public readonly int CompareTo(Point2F other) => GetLength() > other.GetLength() ? 1 : -1;

    public readonly float Cross(Point2F other) => X * other.Y - Y * other.X;
    public readonly float Dot(Point2F other) => X * other.X + Y * other.Y;

    public override readonly string ToString() => FormattableString.Invariant($"[PointF2D(x:{X}, y:{Y})]");
    public readonly string ToString(string format) => format.Replace("{x}", Point3F.Text(X)).Replace("{y}", Point3F.Text(Y));
}
