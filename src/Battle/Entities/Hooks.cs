using Kalvo.Engine.ECS;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Unsafe = System.Runtime.CompilerServices.Unsafe;

namespace Kalvo.Engine.Game.Managers;

/// <summary>A body lives as long as the component that holds it, and takes over the collision filter of each component that is stored.</summary>
public class PhysicComponentHook(GameState state) : TableHook<PhysicComponent>
{
    public override void BeforeDelete(ref EntityId id, ref PhysicComponent component)
    {
        if (component.Body.Index != 0) state.Physics.Destroy(component.Body);
    }

    public override void Replace(ref EntityId id, ref PhysicComponent lastComponent, ref PhysicComponent newComponent)
    {
        if (lastComponent.Body.Index != newComponent.Body.Index) BeforeDelete(ref id, ref lastComponent);
        BeforeSet(ref id, ref newComponent);
    }

    public override void BeforeSet(ref EntityId id, ref PhysicComponent component)
    {
        if (component.Body.Index != 0) state.Physics.UpdatePhysicBody(component.Body, CollisionMaskUpdate.Last);
    }
}

/// <summary>Bullets keep the filter that their body was made with.</summary>
public sealed class BulletPhysicComponentHook(GameState state) : PhysicComponentHook(state)
{
    public override void BeforeSet(ref EntityId id, ref PhysicComponent component) { }
}

/// <summary>
/// Gives the path of a move target back to the pool when the target goes or is replaced, whatever the new one holds:
/// always store a freshly borrowed path, never the stored one again.
/// </summary>
public sealed class MoveTargetHook<T>(EntityStatePool pool) : TableHook<T> where T : struct, IMoveTarget
{
    public override void BeforeDelete(ref EntityId id, ref T component)
    {
        if (component.Path is { } used) pool.Return(used);
    }

    public override void Replace(ref EntityId id, ref T lastComponent, ref T newComponent) => BeforeDelete(ref id, ref lastComponent);
}

/// <summary>
/// The body of an ability that turns about a hero. A stored component always has one: it is made with the first, moved and
/// turned when the component is written back, and made anew when the number of copies changes.
/// </summary>
public abstract class AbilityBodyHook<T>(GameState state) : TableHook<T> where T : struct, IComponent
{
    protected GameState State => state;

    protected abstract ref PhysicBody BodyOf(ref T component);

    protected abstract (float Angle, int Additional) ShapeOf(ref T component);

    protected abstract PhysicBody CreateBody(EntityId player, Point2F position, ref T component);

    /// <summary>Shares out the circle among the abilities that the hero still has.</summary>
    protected abstract void Spread(EntityId player);

    public override void BeforeDelete(ref EntityId id, ref T component) => state.Physics.Destroy(BodyOf(ref component));

    public override void AfterDelete(ref EntityId entity) => Spread(entity);

    public override void BeforeSet(ref EntityId id, ref T component)
    {
        ref var body = ref BodyOf(ref component);
        if (body.Index == 0) body = CreateBody(id, PositionOf(id), ref component);
    }

    public override void AfterSet(ref EntityId entity, ref T component) => Spread(entity);

    public override void Replace(ref EntityId id, ref T lastComponent, ref T newComponent)
    {
        var last = BodyOf(ref lastComponent);
        ref var body = ref BodyOf(ref newComponent);
        var (angle, additional) = ShapeOf(ref newComponent);
        var sameShape = ShapeOf(ref lastComponent).Additional == additional;

        if (last.Index != 0 && (last.Index != body.Index || !sameShape)) state.Physics.Destroy(last);
        if (body.Index != 0 && sameShape) state.Physics.MoveAndRotateTo(body, PositionOf(id), MathHelpers.Deg2Rad(angle));
        else body = CreateBody(id, PositionOf(id), ref newComponent);
    }

    Point2F PositionOf(EntityId player) => state.Players.Positions[player].Position;
}

/// <summary>The circles of the four elements, which all have the fields of a <see cref="AbilityHelpers.CircleStruct"/>.</summary>
public class CirclesHook<T>(GameState state) : AbilityBodyHook<T>(state) where T : struct, IComponent
{
    protected override ref PhysicBody BodyOf(ref T component) => ref Fields(ref component).Body;

    protected override (float Angle, int Additional) ShapeOf(ref T component) => (Fields(ref component).Angle, Fields(ref component).Additional);

    protected override PhysicBody CreateBody(EntityId player, Point2F position, ref T component)
    {
        ref var circle = ref Fields(ref component);
        return State.Physics.CreateBallAbilityBody(player, position, circle.Distance, circle.Radius, circle.Additional);
    }

    protected override void Spread(EntityId player) => AbilityHelpers.ApplyCircleAbilityPositionAndAngle(State, player);

    protected static ref AbilityHelpers.CircleStruct Fields(ref T component) => ref Unsafe.As<T, AbilityHelpers.CircleStruct>(ref component);
}

/// <summary>The shield has the fields of the circles but stands alone.</summary>
public sealed class ShieldHook(GameState state) : CirclesHook<ShieldComponent>(state)
{
    protected override PhysicBody CreateBody(EntityId player, Point2F position, ref ShieldComponent component) =>
        State.Physics.CreateShieldBody(player, position, component.Distance, component.Radius, component.Additional);

    protected override void Spread(EntityId player) { }
}

/// <summary>The swords of the four elements, which all have the fields of a <see cref="AbilityHelpers.SwordStruct"/>.</summary>
public sealed class SwordHook<T>(GameState state) : AbilityBodyHook<T>(state) where T : struct, IComponent
{
    protected override ref PhysicBody BodyOf(ref T component) => ref Fields(ref component).Body;

    protected override (float Angle, int Additional) ShapeOf(ref T component) => (Fields(ref component).Angle, Fields(ref component).Additional);

    protected override PhysicBody CreateBody(EntityId player, Point2F position, ref T component)
    {
        ref var sword = ref Fields(ref component);
        return State.Physics.CreateLineAbilityBody(player, position, sword.Radius, sword.Additional);
    }

    protected override void Spread(EntityId player) => AbilityHelpers.ApplySwordAbilityPositionAndAngle(State, player);

    static ref AbilityHelpers.SwordStruct Fields(ref T component) => ref Unsafe.As<T, AbilityHelpers.SwordStruct>(ref component);
}
