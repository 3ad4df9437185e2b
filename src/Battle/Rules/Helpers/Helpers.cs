/*
 * Checks whether two points lie within a range, edge included, and picks a target place on a
 * tile's edge.
 */
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

public static class Helpers
{
    public static bool InRange(Point2F first, Point2F second, float range) => range >= MathHelpers.Distance(first, second);

    /// <summary>One of four places side by side on that edge of the point's tile.</summary>
    public static Point2F GetTargetOffset(float x, float y, Direction direction, int targetOffsetIndex)
    {
        Contract.True(direction != Direction.None);
        // Indexes 0 to 3 give 0.125, 0.375, 0.625 and 0.875, the middles of the tile's four
        // quarters.
        var along = targetOffsetIndex * 0.25f + 0.125f;
        return direction switch
        {
            Direction.Bottom or Direction.Top => new Point2F((int)x + along, y),
            Direction.Left or Direction.Right => new Point2F(x, (int)y + along),
            _ => new Point2F(x, y),
        };
    }
}
