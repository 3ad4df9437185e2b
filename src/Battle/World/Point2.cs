using Compass = Kalvo.Engine.Game.Objects.Direction;

namespace Kalvo.Engine.Game.Objects;

/// <summary>A cell of the level grid. X grows to the right, Y away from the top.</summary>
[Serializable]
public struct Point2(int x, int y) : IEquatable<Point2>, IComparable<Point2>
{
    public static readonly Point2 Zero = new(0, 0);
    public static readonly Point2 Left = new(-1, 0);
    public static readonly Point2 Right = new(1, 0);
    public static readonly Point2 Top = new(0, -1);
    public static readonly Point2 Bottom = new(0, 1);
    public static readonly Point2[] Directions = [Left, Right, Top, Bottom];

    public int X = x;
    public int Y = y;

    public static Point2 Direction(Compass direction) => direction switch
    {
        Compass.Bottom => Bottom,
        Compass.Left => Left,
        Compass.Right => Right,
        Compass.Top => Top,
        _ => Zero,
    };

    public void SetTo(int x, int y) => (X, Y) = (x, y);
    public readonly Point2 Copy() => this;
    public readonly Point2 Clone() => this;

    public static Point2 operator +(Point2 a, Point2 b) => new(a.X + b.X, a.Y + b.Y);
    public static Point2 operator -(Point2 a, Point2 b) => new(a.X - b.X, a.Y - b.Y);
    public static Point2 operator *(Point2 a, Point2 b) => new(a.X * b.X, a.Y * b.Y);
    public static Point2 operator /(Point2 a, Point2 b) => new(Divide(a.X, b.X), Divide(a.Y, b.Y));

    public static Point2 operator +(Point2 a, int s) => new(a.X + s, a.Y + s);
    public static Point2 operator -(Point2 a, int s) => new(a.X - s, a.Y - s);
    public static Point2 operator *(Point2 a, int s) => new(a.X * s, a.Y * s);
    public static Point2 operator /(Point2 a, int s) => new(Divide(a.X, s), Divide(a.Y, s));

    public static Point2 operator *(Point2 a, double s) => new((int)(a.X * s), (int)(a.Y * s));
    public static Point2 operator /(Point2 a, double s) => new((int)(a.X / s), (int)(a.Y / s));

    public static bool operator ==(Point2 a, Point2 b) => a.X == b.X && a.Y == b.Y;
    public static bool operator !=(Point2 a, Point2 b) => !(a == b);

    public readonly bool Equals(Point2 other) => this == other;
    public readonly bool Equals(int x, int y) => X == x && Y == y;
    public override readonly bool Equals(object? other) => other is Point2 point && this == point;
    public override readonly int GetHashCode() => (X * 397) ^ Y;

    public readonly double GetLength() => Math.Sqrt(X * X + Y * Y);

    public static double Distance(Point2 a, Point2 b)
    {
        var (x, y) = (a.X - b.X, a.Y - b.Y);
        return Math.Sqrt(x * x + y * y);
    }

    /// <summary>Orders by length and never answers 0: equal lengths give -1.</summary>
    public readonly int CompareTo(Point2 other) => GetLength() > other.GetLength() ? 1 : -1;

    public override readonly string ToString() => $"[Point2D(x:{X}, y:{Y})]";
    public readonly string ToString(string format) => format.Replace("{x}", X.ToString()).Replace("{y}", Y.ToString());

    /// <summary>Whole-number division in which a zero divisor gives 0.</summary>
    internal static int Divide(int value, int divisor) => divisor switch
    {
        0 => 0,
        -1 => unchecked(-value),
        _ => value / divisor,
    };
}
