using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Managers;

/// <summary>A body lives as long as the component that holds it, and takes over the collision filter of each component that is stored.</summary>
public class PhysicComponentHook(GameState state) : TableHook<PhysicComponent>
{
    public override void BeforeDelete(ref EntityId id, ref PhysicComponent component)
    {
        if (component.Body.Index != 0)
            state.Physics.Destroy(component.Body);
    }

    public override void Replace(ref EntityId id, ref PhysicComponent lastComponent, ref PhysicComponent newComponent)
    {
        if (lastComponent.Body.Index != newComponent.Body.Index)
            BeforeDelete(ref id, ref lastComponent);
        BeforeSet(ref id, ref newComponent);
    }

    public override void BeforeSet(ref EntityId id, ref PhysicComponent component)
    {
        if (component.Body.Index != 0)
            state.Physics.UpdatePhysicBody(component.Body, CollisionMaskUpdate.Last);
    }
}

/// <summary>Bullets keep the filter that their body was made with.</summary>
public sealed class BulletPhysicComponentHook(GameState state) : PhysicComponentHook(state)
{
    public override void BeforeSet(ref EntityId id, ref PhysicComponent component) { }
}
