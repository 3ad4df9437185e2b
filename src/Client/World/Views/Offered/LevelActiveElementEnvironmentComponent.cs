using Platform;

namespace Game.Worlds.Components;

/// <summary>Offered to templates: shows things only in rooms that are deep enough for them, or only in those that are not.</summary>
public sealed class LevelActiveElementEnvironmentComponent : LevelEnvironmentElementComponent
{
    public SceneObject[] Activate { get; init; } = [];
    public SceneObject[] DeActivate { get; init; } = [];
    public int MinHeight { get; init; }

    /// <summary>Each of these has a depth of its own: <see cref="SizeCompensator"/> less its z.</summary>
    public SceneObject[] AutoActivation { get; init; } = [];

    public int SizeCompensator { get; init; }

    public override void SetSize(int width, int height)
    {
        foreach (var thing in Activate)
            thing.Active = height >= MinHeight;
        foreach (var thing in DeActivate)
            thing.Active = height < MinHeight;
        foreach (var thing in AutoActivation)
            thing.Active = height >= SizeCompensator - thing.Transform.LocalPosition.Z;
    }
}
