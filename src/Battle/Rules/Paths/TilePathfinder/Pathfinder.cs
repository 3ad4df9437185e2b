using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.PathFinders.TilePathfinder;

/// <summary>
/// The way over the tiles for actors that may step diagonally. The estimate is the square root of the Manhattan distance. It is
/// never more than the true distance, so a search opens many tiles but always finds a shortest way.
/// </summary>
public sealed class Pathfinder<T>
{
    public const float DiagonalCost = 1.4142135f;
    public const float LateralCost = 1f;

    readonly float[,] currentCost; // 0: not reached yet
    readonly Point2[,] origins;
    readonly List<Point2> points = [];
    readonly BinaryHeap openHeap = new();
    readonly List<HeapNode> nodes = [];
    int usedNodes;

    public Pathfinder(TilePathGrid<T> grid)
    {
        Grid = grid;
        currentCost = new float[grid.Width, grid.Height];
        origins = new Point2[grid.Width, grid.Height];
        for (var i = 0; i < 1024; i++)
            nodes.Add(new HeapNode());
    }

    public TilePathGrid<T> Grid { get; }

    /// <summary>Appends the tiles from the end back to the one after the start, or nothing when there is no way.</summary>
    public void FindPath(Point2 start, Point2 end, DiagonalMovement movement, T context, List<Point2> result)
    {
        Array.Clear(currentCost);
        Array.Clear(origins);
        openHeap.Clear();
        usedNodes = 0;

        Open(start, EuclideanDistance(start, end));
        while (openHeap.HasEntry)
        {
            var position = openHeap.Get().Position;
            if (position == end)
            {
                BuildPath(start, end, origins, result);
                return;
            }

            var cost = currentCost[position.X, position.Y];
            points.Clear();
            foreach (var neighbor in Grid.GetNeighbors(position, movement, end, context, points))
            {
                var newCost = cost + Cost(neighbor - position);
                ref var best = ref currentCost[neighbor.X, neighbor.Y];
                if (best > 0f && best <= newCost)
                    continue;

                best = newCost;
                origins[neighbor.X, neighbor.Y] = position;
                Open(neighbor, newCost + EuclideanDistance(neighbor, end));
            }
        }
    }

    public static float Cost(Point2 step) => step.X != 0 && step.Y != 0 ? DiagonalCost : LateralCost;

    public static float ManhattanDistance(Point2 from, Point2 to) => Math.Abs(from.X - to.X) + Math.Abs(from.Y - to.Y);

    /// <summary>The square root of the Manhattan distance, not of the sum of squares.</summary>
    public static float EuclideanDistance(Point2 from, Point2 to) => (float)Math.Sqrt(ManhattanDistance(from, to));

    static void BuildPath(Point2 start, Point2 end, Point2[,] walkedPath, List<Point2> result)
    {
        for (var point = end; point != start; point = walkedPath[point.X, point.Y])
            result.Add(point);
    }

    void Open(Point2 position, float expectedCost)
    {
        if (usedNodes == nodes.Count)
            nodes.Add(new HeapNode());
        openHeap.Add(nodes[usedNodes++].Set(position, expectedCost));
    }
}
