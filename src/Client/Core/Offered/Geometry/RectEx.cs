using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: moves single edges of rectangles, and cuts lines at them.</summary>
public static class RectEx
{
    static readonly List<Vector2> crossings = [];

    extension(Rect r)
    {
        /// <summary>Without negative width or height.</summary>
        public Rect Clamp() => r with { Width = Math.Max(r.Width, 0), Height = Math.Max(r.Height, 0) };

        public Rect WithHeight(float newH) => r with { Height = newH };

        /// <summary>Moves one edge and keeps the opposite one.</summary>
        public Rect XMinOffset(float offset) => r with { Left = r.Left + offset };

        /// <inheritdoc cref="XMinOffset"/>
        public Rect YMinOffset(float offset) => r with { Bottom = r.Bottom + offset };

        /// <inheritdoc cref="XMinOffset"/>
        public Rect XMaxOffset(float offset) => r with { Right = r.Right + offset };

        /// <inheritdoc cref="XMinOffset"/>
        public Rect YMaxOffset(float offset) => r with { Top = r.Top + offset };

        /// <summary>True when the rectangle lies inside the other one.</summary>
        public bool IsOutOfRect(Rect other) => r.Bottom >= other.Bottom && r.Top <= other.Top && r.Left >= other.Left && r.Right <= other.Right;

        /// <summary>
        /// The part of a way that lies inside. When it crosses twice, the ends come in the order of the edges (left, bottom, right,
        /// top), not in that of the way.
        /// </summary>
        public bool Intersect(Vector2 from, Vector2 to, out Vector2 fromResult, out Vector2 toResult)
        {
            (fromResult, toResult) = (from, to);
            var startsInside = r.Contains(from);
            if (startsInside && r.Contains(to))
                return true;

            crossings.Clear();
            Vector2 leftBottom = new(r.Left, r.Bottom), leftTop = new(r.Left, r.Top), rightBottom = new(r.Right, r.Bottom), rightTop = new(r.Right, r.Top);
            Cross(from, to, leftBottom, leftTop);
            Cross(from, to, leftBottom, rightBottom);
            Cross(from, to, rightBottom, rightTop);
            Cross(from, to, leftTop, rightTop);

            switch (crossings.Count)
            {
                case 1 when startsInside:
                    toResult = crossings[0];
                    return true;
                case 1:
                    fromResult = crossings[0];
                    return true;
                case 2:
                    (fromResult, toResult) = (crossings[0], crossings[1]);
                    return true;
                default:
                    fromResult = toResult = default;
                    return false;
            }
        }
    }

    /// <summary>Where two lines of limited length cross; their ends belong to them.</summary>
    public static bool Intersects(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2, out Vector2 intersection)
    {
        intersection = default;
        var (b, d, c) = (a2 - a1, b2 - b1, b1 - a1);
        var den = b.X * d.Y - b.Y * d.X;
        if (den == 0)
            return false;

        var t = (c.X * d.Y - c.Y * d.X) / den;
        if (t is < 0 or > 1)
            return false;

        var u = (c.X * b.Y - c.Y * b.X) / den;
        if (u is < 0 or > 1)
            return false;

        intersection = a1 + t * b;
        return true;
    }

    static void Cross(Vector2 from, Vector2 to, Vector2 edgeStart, Vector2 edgeEnd)
    {
        if (Intersects(from, to, edgeStart, edgeEnd, out var crossing))
            crossings.Add(crossing);
    }
}
