using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

public static class MoveHelpers
{
    public struct MoveResult<T>
    {
        public T Position;
        public float DistanceUsed;

        /// <summary>The target is reached; what is left of the distance belongs to the next one.</summary>
        public bool MoveToNext;
    }

    /// <summary>One step of at most that distance towards a point.</summary>
    public static MoveResult<Point2F> MoveToPerTick(Point2F from, Point2F to, float distancePerTick)
    {
        var distance = MathHelpers.Distance(from, to);
        if (distance <= float.Epsilon)
            return new MoveResult<Point2F> { Position = to, MoveToNext = true };

        var amount = MathF.Min(distancePerTick, distance) / distance;
        var isReached = distance <= distancePerTick;
        return new MoveResult<Point2F>
        {
            Position = to * amount + from * (1f - amount),
            MoveToNext = isReached,
            DistanceUsed = isReached ? distance : distancePerTick,
        };
    }
}
