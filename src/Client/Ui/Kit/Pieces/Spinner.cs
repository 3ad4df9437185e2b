using Platform;

namespace Game.UI;

/// <summary>Says that something is waited for: an arrow that chases its own tail, in real time.</summary>
public sealed class Spinner : Component, IUpdate
{
    /// <summary>Degrees in a second, to the right.</summary>
    public float RotationSpeed { get; set; } = 200;

    public static Image Add(UiRect parent, float size)
    {
        var ground = parent.AddPicture("spinner/ground").Anchor(Alignment.Centre, 0, 0, size, size);
        ground.Rect.AddPicture("spinner/arrows").Fill().Object.Add<Spinner>();
        return ground;
    }

    public void Update() => Transform.LocalRotation *= Angles.Turn(new(0, 0, -RotationSpeed * Clock.RealFrameTime));
}
