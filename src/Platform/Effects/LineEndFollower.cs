using System.Numerics;

namespace Platform.Effects;

/// <summary>Keeps a part at the end of its effect's lines instead of their beginning.</summary>
sealed class LineEndFollower(Effect effect) : Component, IUpdate
{
    Vector3 offset;

    protected override void OnWake() => offset = Transform.LocalPosition;

    protected override void OnStart() => Update();

    public void Update() => Transform.Position = (effect.End ?? effect.Transform.Position) + offset;
}
