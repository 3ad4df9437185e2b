using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>Stays flat on the ground below its bullet, however high that flies and wherever it points.</summary>
public sealed class LevelBulletShadowComponent : Component, ILateUpdate
{
    public float WorldY { get; init; }

    public void LateUpdate()
    {
        Transform.Rotation = Quaternion.Identity;
        Transform.Position = Transform.Parent!.Position with { Y = WorldY };
    }
}
