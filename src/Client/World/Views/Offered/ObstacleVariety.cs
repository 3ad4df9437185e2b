using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>Offered to templates: shows about half of its object's children, others each time that it is made.</summary>
public sealed class ObstacleRandomEnabler : Component
{
    protected override void OnStart()
    {
        foreach (var child in Transform.Children)
            child.Object.Active = Random.Shared.Next(2) == 1;
    }
}

/// <summary>Offered to templates: turns a thing by some quarters, but leaves it on its cell. Its pivot is the corner of the cell.</summary>
public sealed class ObstacleRandomRotation : Component
{
    protected override void OnStart()
    {
        var quarters = Random.Shared.Next(4);
        var (x, z) = (quarters >= 2 ? 1 : 0, quarters is 1 or 2 ? 1 : 0);
        Transform.LocalRotation = Angles.Turn(new Vector3(0, quarters * 90, 0));
        Transform.LocalPosition = new Vector3(Transform.LocalPosition.X + x, 0, Transform.LocalPosition.Z + z);
    }
}
