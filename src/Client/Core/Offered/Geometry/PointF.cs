using System.Numerics;

namespace Utils;

/// <summary>Offered to authors: a point that all its holders share. Short-lived ones can be taken from a pool and given back.</summary>
public sealed class PointF(float x, float y) : IEquatable<PointF>, IComparable<PointF>, ICloneable
{
    public static readonly PointF Zero = new(0, 0);

    static readonly Stack<PointF> pool = new(128);

    public float x = x;
    public float y = y;

    public PointF(Point point) : this(point.x, point.y) { }
    public PointF(PointF point) : this(point.x, point.y) { }

    public bool IsNaN => float.IsNaN(x) || float.IsNaN(y);
    public float Length => MathF.Sqrt(x * x + y * y);

    /// <summary>A point from the pool as it was given back, or a new one at zero.</summary>
    public static PointF Pop() => pool.TryPop(out var point) ? point : new PointF(0, 0);

    public static PointF Pop(float x, float y) => Pop().SetTo(x, y);
    public static PointF Pop(Point point) => Pop(point.x, point.y);

    /// <summary>Gives the point back, unless one at the same place is there already.</summary>
    public static void Push(PointF point)
    {
        if (!pool.Any(point.Equals))
            pool.Push(point);
    }

    public PointF SetTo(float x, float y)
    {
        (this.x, this.y) = (x, y);
        return this;
    }

    public PointF SetTo(PointF other) => SetTo(other.x, other.y);
    public PointF CopyFrom(PointF other) => SetTo(other.x, other.y);
    public PointF CopyFrom(Point other) => SetTo(other.x, other.y);
    public void Add(PointF other) => SetTo(x + other.x, y + other.y);
    public void Remove(PointF other) => SetTo(x - other.x, y - other.y);
    public PointF Copy() => new(x, y);
    public object Clone() => Copy();

    public static PointF operator +(PointF a, PointF b) => new(a.x + b.x, a.y + b.y);
    public static PointF operator -(PointF a, PointF b) => new(a.x - b.x, a.y - b.y);
    public static PointF operator *(PointF a, PointF b) => new(a.x * b.x, a.y * b.y);
    public static PointF operator /(PointF a, PointF b) => new(a.x / b.x, a.y / b.y);
    public static PointF operator +(PointF a, float b) => new(a.x + b, a.y + b);
    public static PointF operator -(PointF a, float b) => new(a.x - b, a.y - b);
    public static PointF operator *(PointF a, float b) => new(a.x * b, a.y * b);
    public static PointF operator /(PointF a, float b) => new(a.x / b, a.y / b);

    /// <summary>Unlike <see cref="Equals(PointF)"/>, takes two coordinates that are no numbers for equal.</summary>
    public static bool operator ==(PointF? a, PointF? b) => ReferenceEquals(a, b) || (a is not null && b is not null && a.x.Equals(b.x) && a.y.Equals(b.y));

    public static bool operator !=(PointF? a, PointF? b) => !(a == b);

    public static implicit operator PointF(Point point) => new(point);
    public static implicit operator Point(PointF? point) => point is null ? Point.Zero : new Point((int)point.x, (int)point.y);
    public static implicit operator Vector2(PointF? point) => point is null ? Vector2.Zero : new Vector2(point.x, point.y);

    /// <summary>Cuts the fractions off.</summary>
    public static implicit operator PointF(Vector2 vector) => new((int)vector.X, (int)vector.Y);

    public static float Distance(PointF a, PointF b) => (a - b).Length;

    public bool Equals(PointF? other) => other is not null && x == other.x && y == other.y;
    public bool Equals(PointF? other, float threshold) =>
        other is not null && (ReferenceEquals(this, other)
            || (MathF.Abs(x - other.x) <= MathF.Abs(threshold) && MathF.Abs(y - other.y) <= MathF.Abs(threshold)));

    public override bool Equals(object? other) => ReferenceEquals(this, other) || (other is PointF point && Equals(point));
    public override int GetHashCode() => Hash(x) * 397 ^ Hash(y);

    /// <summary>Points are ordered by their distance from zero.</summary>
    public int CompareTo(PointF? other) => other is null ? 1 : Length.CompareTo(other.Length);

    public override string ToString() => $"[PointF(x:{x}, y:{y})]";

    static int Hash(float value) => value == 0 ? 0 : BitConverter.SingleToInt32Bits(value);
}
