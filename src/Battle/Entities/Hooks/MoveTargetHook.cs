using Kalvo.Engine.ECS;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;

namespace Kalvo.Engine.Game.Managers;

/// <summary>
/// Gives the path of a move target back to the pool when the target goes or is replaced, even if the new target holds the same path:
/// always store a freshly borrowed path, never the stored one again.
/// </summary>
public abstract class MoveTargetHook<T>(EntityStatePool pool) : TableHook<T> where T : struct, IMoveTarget
{
    public override void BeforeDelete(ref EntityId id, ref T component)
    {
        if (component.Path is { } used)
            pool.Return(used);
    }

    public override void Replace(ref EntityId id, ref T lastComponent, ref T newComponent) => BeforeDelete(ref id, ref lastComponent);
}
