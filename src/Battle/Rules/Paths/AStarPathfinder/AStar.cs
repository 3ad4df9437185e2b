using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.PathFinders.AStarPathfinder;

public interface IPathNode<in TContext>
{
    bool IsWalkable(TContext context);
}

/// <summary>The shortest way over a grid without diagonal steps. A search allocates nothing.</summary>
public class AStar<TPathNode, TContext> where TPathNode : class, IPathNode<TContext>
{
    public const double Sqrt2 = 1.4142135623730951;

    readonly PathNode[,] searchSpace;
    readonly PathNode?[,] origins;
    readonly PathNode?[] neighborNodes = new PathNode?[8];
    readonly OpenCloseMap closedSet, openSet;
    readonly PriorityQueueIndexed<PathNode> orderedOpenSet = new(PathNode.Comparer);

    public AStar(TPathNode[,] grid)
    {
        SearchSpace = grid;
        Width = grid.GetLength(0);
        Height = grid.GetLength(1);
        searchSpace = new PathNode[Width, Height];
        origins = new PathNode?[Width, Height];
        closedSet = new OpenCloseMap(Width, Height);
        openSet = new OpenCloseMap(Width, Height);
        for (var x = 0; x < Width; x++)
            for (var y = 0; y < Height; y++)
                searchSpace[x, y] = new PathNode(x, y, grid[x, y] ?? throw new ArgumentNullException(nameof(grid)));
    }

    public TPathNode[,] SearchSpace { get; }
    public int Width { get; }
    public int Height { get; }

    /// <summary>Appends the nodes from start to end, both included, or nothing when there is no way.</summary>
    public void Search(Point2 start, Point2 end, TContext context, List<TPathNode> result)
    {
        var startNode = searchSpace[start.X, start.Y];
        var endNode = searchSpace[end.X, end.Y];
        if (startNode == endNode)
        {
            result.Add(endNode.CustomData);
            return;
        }

        closedSet.Clear();
        openSet.Clear();
        orderedOpenSet.Clear();
        Array.Clear(origins);

        startNode.SetCost(0, Heuristic(startNode, endNode));
        openSet.Add(startNode);
        orderedOpenSet.Push(startNode);
        while (!openSet.IsEmpty)
        {
            var node = orderedOpenSet.Pop();
            if (node == endNode)
            {
                ReconstructPath(origins, origins[end.X, end.Y]!, result);
                result.Add(endNode.CustomData);
                return;
            }

            openSet.Remove(node);
            closedSet.Add(node);
            StoreNeighborNodes(node, neighborNodes);
            foreach (var neighbor in neighborNodes)
                if (neighbor != null && neighbor.IsWalkable(context) && !closedSet.Contains(neighbor))
                    Visit(neighbor, node, endNode);
        }
    }

    protected virtual double Heuristic(PathNode from, PathNode to)
    {
        double dx = from.X - to.X, dy = from.Y - to.Y;
        return Math.Sqrt(dx * dx + dy * dy);
    }

    protected virtual double NeighborDistance(PathNode from, PathNode to) => (Math.Abs(from.X - to.X) + Math.Abs(from.Y - to.Y)) switch
    {
        0 => 0,
        1 => 1,
        2 => Sqrt2,
        _ => throw new Exception(),
    };

    void Visit(PathNode neighbor, PathNode from, PathNode end)
    {
        var cost = from.G + NeighborDistance(from, neighbor);
        var isNew = !openSet.Contains(neighbor);
        if (!isNew && cost >= neighbor.G)
            return;

        origins[neighbor.X, neighbor.Y] = from;
        neighbor.SetCost(cost, Heuristic(neighbor, end));
        if (isNew)
        {
            openSet.Add(neighbor);
            orderedOpenSet.Push(neighbor);
        }
        else
        {
            orderedOpenSet.Update(neighbor);
        }
    }

    // The order of the places decides between ways of equal length.
    void StoreNeighborNodes(PathNode node, PathNode?[] neighbors)
    {
        int x = node.X, y = node.Y;
        neighbors[1] = y >= 1 ? searchSpace[x, y - 1] : null;
        neighbors[3] = x >= 1 ? searchSpace[x - 1, y] : null;
        neighbors[4] = x < Width - 1 ? searchSpace[x + 1, y] : null;
        neighbors[6] = y < Height - 1 ? searchSpace[x, y + 1] : null;
    }

    static void ReconstructPath(PathNode?[,] cameFrom, PathNode node, List<TPathNode> result)
    {
        if (cameFrom[node.X, node.Y] is { } previous)
            ReconstructPath(cameFrom, previous, result);
        result.Add(node.CustomData);
    }

    public sealed class PathNode(int x, int y, TPathNode customData) : IPathNode<TContext>, IComparer<PathNode>, IIndexed
    {
        public static readonly PathNode Comparer = new(0, 0, null!);

        public int X { get; } = x;
        public int Y { get; } = y;
        public TPathNode CustomData { get; } = customData;

        /// <summary>The cost from the start.</summary>
        public double G { get; private set; }

        /// <summary>The estimate to the end.</summary>
        public double H { get; private set; }

        public double F { get; private set; }
        public int Index { get; set; }

        public void SetCost(double g, double h) => (G, H, F) = (g, h, g + h);

        public bool IsWalkable(TContext context) => CustomData.IsWalkable(context);

        public int Compare(PathNode? a, PathNode? b) => a!.F < b!.F ? -1 : a.F > b.F ? 1 : 0;
    }

    /// <summary>A set of nodes with one slot for each tile.</summary>
    sealed class OpenCloseMap(int width, int height)
    {
        readonly PathNode?[,] nodes = new PathNode?[width, height];

        public int Count { get; private set; }
        public bool IsEmpty => Count == 0;

        public bool Contains(PathNode node) => nodes[node.X, node.Y] != null;

        public void Add(PathNode node)
        {
            nodes[node.X, node.Y] = node;
            Count++;
        }

        public void Remove(PathNode node)
        {
            nodes[node.X, node.Y] = null;
            Count--;
        }

        public void Clear()
        {
            Array.Clear(nodes);
            Count = 0;
        }
    }
}
