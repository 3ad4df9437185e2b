using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Physics;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>Rays towards walls, for bullets and aim lines.</summary>
public static class PhysicHelper
{
    const float MachineEpsilon = 1.1920929e-7f;
    const CollisionMask Walls = CollisionMask.World | CollisionMask.WallObstacle;

    public struct FindWallResult
    {
        public Point2F Point;
        public Point2F Normal;
        public GameBody? Body;
        public bool Result;
    }

    /// <summary>Whether the points are too close to each other for a direction.</summary>
    public static bool IsSamePoint(Point2F a, Point2F b) =>
        a == b || (MathF.Abs(b.X - a.X) <= MachineEpsilon && MathF.Abs(b.Y - a.Y) <= MachineEpsilon);

    /// <summary>The way from the start in the direction of the target, long enough to leave the level.</summary>
    public static Segment Segment(Point2F start, Point2F target, GameState gameState)
    {
        Contract.True(start != target);
        return new Segment(start, MathHelpers.PolarByPoints(start, target, gameState.RaycastLen));
    }

    /// <summary>The first wall that a bullet of this category meets. Without one, the point is the target.</summary>
    public static FindWallResult FindObstacleToBullet(Point2F start, Point2F target, GameState gameState, CollisionMask bulletCategory, CollisionMask mask)
    {
        if (IsSamePoint(start, target))
            return default;

        var hits = gameState.Pool.PopRaycastResults();
        var count = RayCast(start, target, gameState, bulletCategory, mask, hits);
        var result = count > 0
            ? new FindWallResult { Point = hits[0].HitPoint, Normal = hits[0].Normal, Body = hits[0].Body, Result = true }
            : new FindWallResult { Point = target };
        gameState.Pool.Return(hits);
        return result;
    }

    public static int RayCast(Point2F start, Point2F target, GameState gameState, CollisionMask bulletCategory, CollisionMask mask, RaycastResult[] results) =>
        gameState.Physics.Raycast(Segment(start, target, gameState), results, results.Length, bulletCategory, mask | Walls);

    /// <summary>Whether nothing of these categories stands between two points.</summary>
    public static bool IsClear(GameState state, Point2F from, Point2F to, CollisionMask obstacles)
    {
        var hits = state.Pool.PopRaycastResults();
        var count = state.Physics.Raycast(new Segment(from, to), hits, hits.Length, CollisionMask.All, obstacles);
        state.Pool.Return(hits);
        return count == 0;
    }

    /// <summary>Where the segment would end after a bounce at that point.</summary>
    public static Point2F ProjectOntoNormal(Segment segment, Point2F hitPoint, Point2F normal) =>
        segment.P2 - normal * (2f * MathHelpers.Dot(normal, segment.P2 - hitPoint));
}
