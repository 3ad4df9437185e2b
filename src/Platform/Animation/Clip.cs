namespace Platform;

/// <summary>
/// Something that a clip says at a moment: a method to call on the object that plays it, with one argument or none. An event without a method
/// only marks the moment.
/// </summary>
public sealed record ClipEvent(float Time, string Method, object? Argument = null);

/// <summary>A movement that objects can go through. It is shared: an event added later counts for all that play it.</summary>
public sealed class Clip(string name, float length, Action<SceneObject, float> pose) : PlatformObject
{
    public string Name { get; } = name;

    /// <summary>In seconds.</summary>
    public float Length { get; } = length;

    /// <summary>The pictures in a second that its author thought in.</summary>
    public float FrameRate { get; init; } = 30;

    public bool Loops { get; init; }

    /// <summary>The animator's parameter that says how fast it plays, if any.</summary>
    public string? SpeedFrom { get; init; }

    public List<ClipEvent> Events { get; } = [];

    /// <param name="pose">Brings an object into the state that it has at a time.</param>
    public static Clip Make(string name, float length, Action<SceneObject, float> pose) => new(name, length, pose);

    internal void Pose(SceneObject target, float time) =>
        Guard.Run(static call => call.Pose(call.Target, call.Time), (Pose: pose, Target: target, Time: time), target);

    public override string ToString() => Name;
}
