using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Simulation;

/// <summary>Ground to keep off: all within <paramref name="Reach"/> of a line, which for most dangers is a single point.</summary>
/// <param name="Velocity">In cells a tick.</param>
readonly record struct Danger(Point2F From, Point2F To, float Reach, Point2F Velocity = default)
{
    public static Danger At(Point2F centre, float reach, Point2F velocity = default) => new(centre, centre, reach, velocity);

    /// <summary>How deep in the danger a point will lie after so many ticks; below 0 it is outside.</summary>
    public float Depth(Point2F point, int ticks)
    {
        var offset = point - From - Velocity * (float)ticks;
        var stretch = To - From;
        var squaredLength = stretch.X * stretch.X + stretch.Y * stretch.Y;
        var along = squaredLength == 0f ? 0f : Math.Clamp((offset.X * stretch.X + offset.Y * stretch.Y) / squaredLength, 0f, 1f);
        return Reach - MathHelpers.Distance(offset, stretch * along);
    }
}
