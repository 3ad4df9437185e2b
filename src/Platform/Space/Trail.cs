using System.Numerics;

namespace Platform;

/// <summary>A line that the object draws behind itself while it moves.</summary>
public class Trail : Line, IAnimated
{
    readonly List<double> times = [];

    /// <summary>How long the trail stays.</summary>
    public float Seconds { get; set; } = 0.5f;

    /// <summary>How far the object moves between two points.</summary>
    public float Spacing { get; set; } = 0.1f;

    public bool Emitting { get; set; } = true;

    /// <summary>Whether it fades in real time instead of the game's, and so also over a paused battle.</summary>
    public bool RealTime
    {
        get;
        set
        {
            field = value;
            Clear();
        }
    }

    double Now => RealTime ? Clock.ExactRealNow : Clock.ExactNow;

    public void Clear()
    {
        Points.Clear();
        times.Clear();
    }

    void IAnimated.Animate()
    {
        var old = 0;
        while (old < times.Count && times[old] < Now - Seconds)
            old++;
        times.RemoveRange(0, old);
        Points.RemoveRange(0, old);
        if (!Emitting)
            return;

        var here = Transform.Position;
        if (Points.Count < 2 || Vector3.Distance(Points[^2], here) >= Spacing)
        {
            Points.Add(here);
            times.Add(Now);
            return;
        }

        // The newest point is the object itself, until it is far enough from the one before.
        (Points[^1], times[^1]) = (here, Now);
    }

    internal override void RunningChanged()
    {
        base.RunningChanged();
        Clear();
    }
}
