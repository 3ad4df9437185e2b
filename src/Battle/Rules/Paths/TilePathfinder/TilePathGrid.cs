/*
 * Answers, for a search over tiles, which of the eight tiles around a point can be entered.
 * GetNeighbors tests the four straight steps first and keeps the outcomes in hasMovement; the
 * second pass judges the diagonals by them and by the DiagonalMovement rule. TilePathNodeGrid
 * leaves the decision on a single tile to its TilePathNode and the mover's MoveAbility. As
 * hasMovement belongs to the grid, two threads must not call GetNeighbors on the same grid at
 * once.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.PathFinders.TilePathfinder;

public enum DiagonalMovement
{
    NEVER = 0,
    ALWAYS = 1,
    ONE_OBSTACLE = 2,
    NO_OBSTACLE = 3,
}

/// <summary>The steps to the tiles around. Diagonal i lies between the straight steps i - 1 and i.</summary>
public static class PositionUtility
{
    public static readonly Point2[] Positions = [new(0, -1), new(1, 0), new(0, 1), new(-1, 0)];
    public static readonly Point2[] DiagonalPositions = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)];
}

/// <summary>Knows which tiles a mover may enter from which.</summary>
public abstract class TilePathGrid<T>(int width, int height)
{
    readonly bool[] hasMovement = new bool[4];

    public int Width { get; } = width;
    public int Height { get; } = height;

    public bool IsValid(Point2 point) => point.X >= 0 && point.X < Width && point.Y >= 0 && point.Y < Height;

    public abstract bool IsWalkableAt(Point2 point, bool final, T context);

    /// <summary>Appends the tiles that can be entered from here. Their order decides between ways of equal length.</summary>
    public List<Point2> GetNeighbors(Point2 point, DiagonalMovement movement, Point2 end, T context, List<Point2> result)
    {
        for (var i = 0; i < 4; i++)
        {
            var neighbor = point + PositionUtility.Positions[i];
            hasMovement[i] = CanEnter(neighbor, end, context);
            if (hasMovement[i])
                result.Add(neighbor);
        }

        for (var i = 0; i < 4; i++)
        {
            // Adding 3 steps back by one within the four. Diagonal 0, (-1, -1), looks at straight
            // steps 3, (-1, 0), and 0, (0, -1); with one of them blocked, ONE_OBSTACLE lets it
            // pass and NO_OBSTACLE does not.
            bool before = hasMovement[(i + 3) % 4], after = hasMovement[i];
            var isAllowed = movement switch
            {
                DiagonalMovement.ALWAYS => true,
                DiagonalMovement.ONE_OBSTACLE => before || after,
                DiagonalMovement.NO_OBSTACLE => before && after,
                _ => false,
            };
            var neighbor = point + PositionUtility.DiagonalPositions[i];
            if (isAllowed && CanEnter(neighbor, end, context))
                result.Add(neighbor);
        }

        return result;
    }

    /// <summary>
    /// The bounds come first, because IsWalkableAt may index an array with the point.
    /// </summary>
    bool CanEnter(Point2 point, Point2 end, T context) => IsValid(point) && IsWalkableAt(point, point == end, context);
}

public sealed class TilePathNodeGrid(TilePathNode[,] tiles) : TilePathGrid<MoveAbility>(tiles.GetLength(0), tiles.GetLength(1))
{
    /// <summary>
    /// The end of the way gets no exception here: final is ignored.
    /// </summary>
    public override bool IsWalkableAt(Point2 point, bool final, MoveAbility context) => tiles[point.X, point.Y].IsWalkable(context);
}
