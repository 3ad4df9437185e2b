using Platform;

namespace Game.UI;

/// <summary>Turns its object in real time.</summary>
public sealed class Spinning : Component, IUpdate
{
    /// <summary>Degrees in a second, to the right.</summary>
    public float Speed { get; init; } = 200;

    public void Update() => Transform.LocalRotation *= Angles.Turn(new(0, 0, -Speed * Clock.RealFrameTime));
}

public static class Spinner
{
    const float Arc = 0.3f;

    /// <summary>A faint ring on which a bright arc runs round: something is waited for.</summary>
    public static Image AddSpinner(this UiRect parent, float size)
    {
        var ring = parent.AddPicture("ring/progress").Hang(Alignment.Centre, 0, 0, size, size);
        ring.Colour = Theme.Ink.Fade(0.6f);
        var arc = ring.Rect.AddPicture("ring/progress").Fill();
        (arc.FillKind, arc.Fill) = (FillKind.Clock, Arc);
        arc.Object.Add<Spinning>();
        return ring;
    }
}
