using System.Numerics;

namespace Platform;

/// <summary>
/// An upright rectangle, y up. Moving one edge keeps the opposite one. Points on the left and bottom edges belong to it,
/// those on the right and top do not.
/// </summary>
public struct Rect(float x, float y, float width, float height) : IEquatable<Rect>
{
    public float X = x, Y = y, Width = width, Height = height;

    public Rect(Vector2 corner, Vector2 size) : this(corner.X, corner.Y, size.X, size.Y) { }

    public static Rect Between(Vector2 lower, Vector2 upper) => new(lower, upper - lower);

    public float Left
    {
        readonly get => X; set
        {
            Width += X - value;
            X = value;
        }
    }
    public float Right { readonly get => X + Width; set => Width = value - X; }
    public float Bottom
    {
        readonly get => Y; set
        {
            Height += Y - value;
            Y = value;
        }
    }
    public float Top { readonly get => Y + Height; set => Height = value - Y; }

    public Vector2 Corner { readonly get => new(X, Y); set => (X, Y) = (value.X, value.Y); }
    public Vector2 Size { readonly get => new(Width, Height); set => (Width, Height) = (value.X, value.Y); }
    public readonly Vector2 UpperCorner => new(X + Width, Y + Height);

    /// <summary>Setting the centre moves the rectangle.</summary>
    public Vector2 Centre { readonly get => new(X + Width / 2, Y + Height / 2); set => (X, Y) = (value.X - Width / 2, value.Y - Height / 2); }

    public readonly bool Contains(Vector2 point) => point.X >= X && point.X < X + Width && point.Y >= Y && point.Y < Y + Height;

    public readonly bool Overlaps(Rect other) =>
        other.X < X + Width && X < other.X + other.Width && other.Y < Y + Height && Y < other.Y + other.Height;

    /// <summary>What both cover; empty, with no negative size, when they are apart.</summary>
    public readonly Rect Common(Rect other)
    {
        var lower = Vector2.Max(Corner, other.Corner);
        return new Rect(lower, Vector2.Max(Vector2.Min(UpperCorner, other.UpperCorner) - lower, Vector2.Zero));
    }

    public readonly Rect Without(Margins margins) =>
        new(X + margins.Left, Y + margins.Bottom, Width - margins.Across, Height - margins.Down);

    public readonly bool Equals(Rect other) => X == other.X && Y == other.Y && Width == other.Width && Height == other.Height;
    public override readonly bool Equals(object? other) => other is Rect rect && Equals(rect);
    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Width, Height);
    public static bool operator ==(Rect a, Rect b) => a.Equals(b);
    public static bool operator !=(Rect a, Rect b) => !a.Equals(b);
    public override readonly string ToString() => $"({X}, {Y}) {Width} x {Height}";
}
