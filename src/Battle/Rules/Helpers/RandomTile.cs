using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>
/// Draws a tile around a point: one draw when there is any, else none. Distances are measured to a tile's corner, and that corner
/// is what comes out. The ways of picking differ in where they round, and battles rely on each.
/// </summary>
static class RandomTile
{
    /// <summary>A random tile that can be passed, no nearer than the minimum.</summary>
    public static Point2F? Free(GameState state, Point2F centre, float radius, MoveAbility ability, float minimumDistance = 0f)
    {
        var (low, high) = Bounds(state, centre, radius);
        return Draw(state, (Point2)low, (Point2)high, new Choice(centre, minimumDistance, radius, ability));
    }

    /// <summary>A random tile that can be passed. The target's own tile counts however small the radius, unless the target stands on its very edge.</summary>
    public static Point2F? FreeNear(GameState state, Point2F target, float radius, MoveAbility ability)
    {
        var (low, high) = Bounds(state, target, radius);
        var end = new Point2((int)MathF.Ceiling(high.X), (int)MathF.Ceiling(high.Y));
        return Draw(state, (Point2)low, end, new Choice(target, 0f, radius, ability, IsCentreIncluded: true));
    }

    /// <summary>A random tile; something may stand on it.</summary>
    public static Point2F? Any(GameState state, Point2F centre, float radius)
    {
        var (low, high) = Bounds(state, centre, radius);
        return Draw(state, Round(low), Round(high), new Choice(centre, 0f, radius, Ability: null));

        static Point2 Round(Point2F point) => new(MathHelpers.RoundToInt(point.X), MathHelpers.RoundToInt(point.Y));
    }

    /// <summary>Moves the point to the middle of the tile that was drawn, if one was.</summary>
    public static bool TryGetMiddle(this Point2F? corner, ref Point2F point)
    {
        point = corner + 0.5f ?? point;
        return corner.HasValue;
    }

    static (Point2F Low, Point2F High) Bounds(GameState state, Point2F centre, float radius) => (
        new Point2F(MathF.Max(0f, centre.X - radius), MathF.Max(0f, centre.Y - radius)),
        new Point2F(MathF.Min(centre.X + radius, state.Width), MathF.Min(centre.Y + radius, state.Height)));

    // Column by column: the order decides which tile a number picks.
    static Point2F? Draw(GameState state, Point2 first, Point2 end, Choice choice)
    {
        var corners = state.Pool.PopList<Point2F>(32);
        for (var x = first.X; x < end.X; x++)
            for (var y = first.Y; y < end.Y; y++)
                if (choice.Allows(state.PathFinder.Tiles[x, y]))
                    corners.Add(new Point2F(x, y));

        Point2F? corner = corners.Count > 0 ? corners[state.Random.Next(corners.Count)] : null;
        state.Pool.PushList(corners);
        return corner;
    }

    readonly record struct Choice(Point2F Centre, float Nearest, float Farthest, MoveAbility? Ability, bool IsCentreIncluded = false)
    {
        public bool Allows(TilePathNode tile)
        {
            var distance = MathHelpers.Distance(Centre, new Point2F(tile.X, tile.Y));
            var isNear = (distance >= Nearest && distance <= Farthest) || (IsCentreIncluded && (Point2)Centre == new Point2(tile.X, tile.Y));
            return isNear && (Ability is not { } ability || IsPassable(tile, ability));
        }

        // A place is never on a shooting wall, although the way of an actor that passes walls may lead over one.
        static bool IsPassable(TilePathNode tile, MoveAbility ability) =>
            tile.Obstacle == EntityId.Empty || (tile.ObstacleType.ToCategoryBits() & ability.ToCollisionMask()) != 0;
    }
}
