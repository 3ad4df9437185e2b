using System.Numerics;

namespace Platform;

/// <summary>A band through points, always turned to the camera.</summary>
public class Line : Renderer
{
    public List<Vector3> Points { get; } = [];

    /// <summary>Whether the points lie in the world or move with the object.</summary>
    public bool InWorld { get; set; } = true;

    public float StartWidth { get; set; } = 0.1f;
    public float EndWidth { get; set; } = 0.1f;
    public Colour StartColour { get; set; } = Colour.White;
    public Colour EndColour { get; set; } = Colour.White;

    public override Box LocalBounds
    {
        get
        {
            if (Points.Count == 0) return default;

            var (lower, upper) = (Points[0], Points[0]);
            foreach (var point in Points) (lower, upper) = (Vector3.Min(lower, point), Vector3.Max(upper, point));
            var room = new Vector3(MathF.Max(StartWidth, EndWidth));
            var box = Box.Between(lower - room / 2, upper + room / 2);
            return InWorld && Matrix4x4.Invert(Transform.World, out var back) ? box.Moved(back) : box;
        }
    }
}

/// <summary>A line that the object draws behind itself while it moves.</summary>
public class Trail : Line, IAnimated
{
    readonly List<double> times = [];

    /// <summary>How long the trail stays.</summary>
    public float Seconds { get; set; } = 0.5f;

    /// <summary>How far the object moves between two points.</summary>
    public float Spacing { get; set; } = 0.1f;

    public bool Emitting { get; set; } = true;

    public void Clear()
    {
        Points.Clear();
        times.Clear();
    }

    void IAnimated.Animate()
    {
        var old = 0;
        while (old < times.Count && times[old] < Clock.ExactNow - Seconds) old++;
        times.RemoveRange(0, old);
        Points.RemoveRange(0, old);
        if (!Emitting) return;

        var here = Transform.Position;
        if (Points.Count < 2 || Vector3.Distance(Points[^2], here) >= Spacing)
        {
            Points.Add(here);
            times.Add(Clock.ExactNow);
            return;
        }

        // The newest point is the object itself, until it is far enough from the one before.
        (Points[^1], times[^1]) = (here, Clock.ExactNow);
    }

    internal override void RunningChanged()
    {
        base.RunningChanged();
        Clear();
    }
}
