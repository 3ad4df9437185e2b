using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders.AStarPathfinder;
using Kalvo.Engine.Game.PathFinders.TilePathfinder;

namespace Kalvo.Engine.Game.PathFinders;

/// <summary>How one mover walks.</summary>
public struct PathSettings
{
    public MoveAbility MoveAbility;
    public bool MoveDiagonals;
    public float Radius;
}

/// <summary>
/// Finds ways over the tiles of a level. The tiles are a picture of the obstacles at the level's start; one search at a time.
/// </summary>
public sealed class PathFinder(GameState gameState, EngineContext context) : PathFinder.IInitialize
{
    /// <summary>The end of a way keeps the mover's radius from the borders of its tile, but never more than this.</summary>
    public const float MaxRadius = 0.45f;

    AStar<TilePathNode, MoveAbility> lateralSearch = null!;
    Pathfinder<MoveAbility> diagonalSearch = null!;

    public interface IInitialize
    {
        void Initialize();
    }

    public TilePathNode[,] Tiles { get; private set; } = new TilePathNode[0, 0];

    /// <summary>Called once the obstacles and the first enemies stand.</summary>
    public void Initialize()
    {
        var size = context.Configuration.LevelDescription.Size;
        Tiles = new TilePathNode[size.X, size.Y];
        for (var x = 0; x < size.X; x++)
            for (var y = 0; y < size.Y; y++)
                Tiles[x, y] = new TilePathNode(x, y);

        foreach (var (id, position) in gameState.Obstacles.Positions)
        {
            var tile = TileAt(position.Position);
            tile.Obstacle = id;
            tile.ObstacleId = gameState.Obstacles.Obstacles[id].Id;
            tile.ObstacleType = gameState.DescriptionsProvider.GetObstacle(tile.ObstacleId).Type;
        }

        foreach (var (id, _) in gameState.Enemies.ShootingWalls)
        {
            var tile = TileAt(gameState.Enemies.Positions[id].Position);
            tile.Obstacle = id;
            tile.ObstacleId = gameState.Enemies.Enemies[id].Id;
            tile.StaticEnemy = gameState.DescriptionsProvider.GetEnemy(tile.ObstacleId)!.Type;
        }

        lateralSearch = new AStar<TilePathNode, MoveAbility>(Tiles);
        diagonalSearch = new Pathfinder<MoveAbility>(new TilePathNodeGrid(Tiles));
    }

    /// <summary>
    /// Appends the points of a way: the start, tile centres, the end. Without a way it appends start and end all the same
    /// and returns false.
    /// </summary>
    public bool Find(PathSettings settings, Point2F start, Point2F end, List<Point2F> result)
    {
        end = MoveIntoTile(end, settings.Radius);
        var tiles = gameState.Pool.PopList<Point2>(64);
        FindTiles(settings, ToTile(start), ToTile(end), tiles);

        var isFound = tiles.Count >= 2;
        if (isFound)
        {
            var first = result.Count;
            foreach (var tile in tiles)
                result.Add(gameState.Converter.ToTileCenter(tile));
            result[first] = start;
            result[^1] = end;
        }
        else
        {
            result.Add(start);
            result.Add(end);
        }

        gameState.Pool.PushList(tiles);
        return isFound || start == end;
    }

    /// <summary>Cuts a way down to that length.</summary>
    public void Truncate(PathSettings settings, List<Point2F> path, float distance)
    {
        Contract.NotNull(path);
        var passed = 0f;
        for (var i = 0; i + 1 < path.Count; i++)
        {
            var length = MathHelpers.Distance(path[i], path[i + 1]);
            passed += length;
            if (distance > passed)
                continue;

            var last = MathHelpers.PolarFromRad(path[i], length - (passed - distance), MathHelpers.GetAngleRadian(path[i], path[i + 1]));
            path[i + 1] = MoveIntoTile(last, settings.Radius);
            path.RemoveRange(i + 2, path.Count - i - 2);
            return;
        }
    }

    void FindTiles(PathSettings settings, Point2 start, Point2 end, List<Point2> tiles)
    {
        const MoveAbility everywhere = MoveAbility.MoveThroughWalls | MoveAbility.MoveThroughWater;
        if (start == end || (settings.MoveAbility & everywhere) == everywhere)
        {
            tiles.Add(start);
            tiles.Add(end);
        }
        else if (settings.MoveDiagonals)
        {
            diagonalSearch.FindPath(start, end, DiagonalMovement.NO_OBSTACLE, settings.MoveAbility, tiles);
            tiles.Add(start);
            tiles.Reverse();
        }
        else
        {
            var nodes = gameState.Pool.PopList<TilePathNode>(64);
            lateralSearch.Search(start, end, settings.MoveAbility, nodes);
            foreach (var node in nodes)
                tiles.Add(new Point2(node.X, node.Y));
            gameState.Pool.PushList(nodes);
        }
    }

    TilePathNode TileAt(Point2F position)
    {
        var tile = ToTile(position);
        return Tiles[tile.X, tile.Y];
    }

    // Points outside the level belong to the nearest tile inside.
    Point2 ToTile(Point2F position) => new(
        Math.Clamp((int)position.X, 0, Tiles.GetLength(0) - 1),
        Math.Clamp((int)position.Y, 0, Tiles.GetLength(1) - 1));

    Point2F MoveIntoTile(Point2F point, float radius)
    {
        var margin = MathF.Min(radius, MaxRadius);
        var tile = ToTile(point);
        return new Point2F(
            MathHelpers.Clamp(point.X, tile.X + margin, tile.X + 1 - margin),
            MathHelpers.Clamp(point.Y, tile.Y + margin, tile.Y + 1 - margin));
    }
}
