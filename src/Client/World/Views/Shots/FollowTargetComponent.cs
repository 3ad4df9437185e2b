using System.Numerics;
using Platform.Effects;

namespace Game.Worlds.Components;

/// <summary>The line along which an enemy is about to shoot.</summary>
public class FollowTargetComponent : LevelActorComponent
{
    /// <summary>Its lines run from its own place to its end, half a cell above the ground.</summary>
    public Effect? Line { get; init; }

    public virtual void Draw(Vector3 start, Vector3 end)
    {
        Line?.Transform.Position = start with { Y = 0 };
        Line?.End = end with { Y = 0 };
    }
}
