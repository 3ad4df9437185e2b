using System.Numerics;

namespace Platform;

public enum Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

static class Directions
{
    public static int Axis(this Direction direction) => direction is Direction.LeftToRight or Direction.RightToLeft ? 0 : 1;
    public static bool IsReversed(this Direction direction) => direction is Direction.RightToLeft or Direction.TopToBottom;

    /// <summary>Spans a rectangle between two parts of its parent's length, along the direction.</summary>
    public static void Span(this Direction direction, UiRect? rect, float from, float to)
    {
        if (rect.Live() == null)
            return;
        if (direction.IsReversed())
            (from, to) = (1 - to, 1 - from);
        var (min, max) = (rect!.AnchorMin, rect.AnchorMax);
        (min[direction.Axis()], max[direction.Axis()]) = (from, to);
        (rect.AnchorMin, rect.AnchorMax) = (min, max);
    }

    /// <summary>How far along a rectangle a pointer is, from 0 to 1 inside it.</summary>
    public static float Part(this Direction direction, UiRect track, Vector2 pixel)
    {
        var axis = direction.Axis();
        var part = (track.FromScreen(pixel) - track.Local.Corner)[axis] / Math.Max(1, track.Size[axis]);
        return direction.IsReversed() ? 1 - part : part;
    }
}
