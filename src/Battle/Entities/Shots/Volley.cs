using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Managers;

/// <summary>The geometry that volleys of bullets and of lines share.</summary>
static class Volley
{
    /// <summary>More than a weapon and perks can add up to. The numbers are data, and damaged data must not stall a tick.</summary>
    const int MaxShots = 1000;

    /// <summary>Where the n-th of some shots side by side, counted from 0, begins and ends; their middle lies on the line between the points.</summary>
    public static (Point2F Start, Point2F End) Parallel(Point2F from, Point2F to, int n, int count, float offset)
    {
        var across = MathHelpers.Rad2Deg(MathHelpers.GetAngleRadian(from, to)) + 90f;
        var first = from + MathHelpers.PolarDeg((count - 1) * 0.5f * offset, across);
        var start = first + MathHelpers.PolarDeg(n * offset, across + 180f);
        return (start, to + (start - from));
    }

    /// <summary>The angle of the n-th of some diagonals, counted from 1. They share out a quarter turn in whole degrees: 22, 44, 66.</summary>
    public static int Diagonal(int n, int count) => n * (90 / (count + 1));

    public static void CheckCount(int count)
    {
        if (count > MaxShots)
            throw new InvalidOperationException($"An attack has {count} shots in one direction; at most {MaxShots} are possible");
    }
}
