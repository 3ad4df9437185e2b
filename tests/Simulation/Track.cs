using Kalvo.Engine.Game.Objects;

namespace Simulation;

/// <summary>The last places of one monster, from which the simulated hero guesses where it is now.</summary>
sealed class Track(Point2F first)
{
    /// <summary>A run is measured over several ticks, so that the push of an arrow doesn't look like one.</summary>
    const int Span = 4;

    readonly List<Point2F> places = [.. Enumerable.Repeat(first, Skill.ReactionTicks + Span)];

    /// <summary>Notes where it truly is. Call once a tick.</summary>
    public (Point2F Position, Point2F Velocity) Guess(Point2F now)
    {
        var velocity = (places[Span] - places[0]) / (float)Span;
        var position = places[Span] + velocity * (float)Skill.ReactionTicks;
        places.RemoveAt(0);
        places.Add(now);
        return (position, velocity);
    }
}
