using Kalvo.Engine.Game.Objects;

namespace Game.Worlds.Components;

/// <summary>A line attack that is a stretched body.</summary>
public sealed class MeshLineAttackComponent : LineAttackComponent
{
    public override void Set(float width, float length, Point2F target, float delay, WorldToScene worldToScene)
    {
        Transform.LocalScale = Transform.LocalScale with { X = width, Y = length };
        Transform.LookAt(target.ToScene(worldToScene));
    }
}
