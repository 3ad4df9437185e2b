using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.PathFinders;
using Kalvo.Engine.Game.Physics;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes;

/// <summary>How far a way to a target leads: all the way, or until the end is in sight.</summary>
public enum PathType { Default = 0, Partly = 1 }

/// <summary>What the walker may pass but shall not end on.</summary>
[Flags]
public enum DiscardMoveAbility { DiscardWater = 2, DiscardWall = 4 }

/// <summary>What the behaviours of enemies, pets and buddies share about ways: choosing an end, cutting a way short, walking it.</summary>
public static class Paths
{
    public static MoveAbility Without(this MoveAbility ability, DiscardMoveAbility discarded)
    {
        if ((discarded & DiscardMoveAbility.DiscardWall) != 0) ability &= ~MoveAbility.MoveThroughWalls;
        if ((discarded & DiscardMoveAbility.DiscardWater) != 0) ability &= ~MoveAbility.MoveThroughWater;
        return ability;
    }

    public static bool IsPassable(TilePathNode tile, MoveAbility ability) =>
        tile.Obstacle == EntityId.Empty || (tile.ObstacleType.ToCategoryBits() & ability.ToCollisionMask()) != 0;

    /// <summary>Draws a passable tile near the target, its own tile included. The point is the tile's corner, not its middle.</summary>
    public static bool TryPickCornerNear(GameState state, Point2F target, float radius, MoveAbility ability, out Point2F corner)
    {
        var corners = state.Pool.PopList<Point2F>(32);
        float right = MathF.Min(target.X + radius, state.Width), bottom = MathF.Min(target.Y + radius, state.Height);
        for (var x = (int)MathF.Max(0f, target.X - radius); x < right; x++)
            for (var y = (int)MathF.Max(0f, target.Y - radius); y < bottom; y++)
            {
                var candidate = new Point2F(x, y);
                var isNear = MathHelpers.Distance(candidate, target) <= radius || state.Converter.ToTile2D(target) == new Point2(x, y);
                if (isNear && IsPassable(state.PathFinder.Tiles[x, y], ability)) corners.Add(candidate);
            }

        var isFound = corners.Count > 0;
        corner = isFound ? corners[state.Random.Next(corners.Count)] : default;
        state.Pool.PushList(corners);
        return isFound;
    }

    /// <summary>Whether nothing of these categories stands between two points.</summary>
    public static bool IsClear(GameState state, Point2F from, Point2F to, CollisionMask obstacles)
    {
        var hits = state.Pool.PopRaycastResults();
        var count = state.Physics.Raycast(new Segment(from, to), hits, hits.Length, CollisionMask.All, obstacles);
        state.Pool.Return(hits);
        return count == 0;
    }

    /// <summary>Ends the way at its first point from which its end is in sight.</summary>
    public static void CutAtSight(GameState state, List<Point2F> path, Point2F end)
    {
        for (var i = 0; i < path.Count; i++)
        {
            if (!IsClear(state, path[i], end, CollisionMask.Obstacle)) continue;
            path.RemoveRange(i + 1, path.Count - i - 1);
            return;
        }
    }

    /// <summary>Makes the way lead back to its start.</summary>
    public static void AddWayBack(List<Point2F> path)
    {
        for (var i = path.Count - 1; i >= 0; i--) path.Add(path[i]);
    }

    /// <summary>Walks on along a way for one tick; true when its last point is reached.</summary>
    /// <param name="index">the last point that was reached</param>
    public static bool Walk(
        GameState state, EntityId walker, ref PositionComponent position, ref PreviousPositionComponent previous,
        PhysicBody body, List<Point2F> path, ref int index, float distance)
    {
        while (index + 1 < path.Count)
        {
            previous.Position = position.Position;
            var step = MoveHelpers.MoveToPerTick(position.Position, path[index + 1], distance);
            position.Position = step.Position;
            state.Physics.UpdatePositionPhysicBody(body, step.Position);
            if (step.MoveToNext) index++;
            ReportStep(state, walker, step.Position, path);

            distance -= step.DistanceUsed;
            if (step.DistanceUsed <= float.Epsilon || distance <= float.Epsilon) return false;
        }

        return true;
    }

    public static void Report(GameState state, EntityId walker, List<Point2F>? path)
    {
        if (!state.Output.IsGenerate) return;

        var output = state.Output.Enqueue<MovePathOutput>();
        output.Target = walker;
        output.CopyFrom(path);
    }

    static void ReportStep(GameState state, EntityId walker, Point2F position, List<Point2F> path)
    {
        if (!state.Output.IsGenerate) return;

        var output = state.Output.Enqueue<MoveOutput>();
        (output.UniqueId, output.Position) = (walker, position);
        Report(state, walker, path);
    }
}
