using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Managers;

/// <summary>
/// The body of an ability that turns about a hero. A stored component always has one. The hook makes it when the component is added, moves and
/// turns it when the component is written back, and makes a new one when the number of copies changes.
/// </summary>
public abstract class OrbitHook<T>(GameState state) : TableHook<T> where T : struct, IOrbitComponent
{
    protected GameState State => state;

    public override void BeforeDelete(ref EntityId id, ref T component) => state.Physics.Destroy(component.Body);

    public override void AfterDelete(ref EntityId entity) => Spread(entity);

    public override void BeforeSet(ref EntityId id, ref T component)
    {
        if (component.Body.Index == 0)
            component.Body = CreateBody(id, PositionOf(id), component);
    }

    public override void AfterSet(ref EntityId entity, ref T component) => Spread(entity);

    public override void Replace(ref EntityId id, ref T lastComponent, ref T newComponent)
    {
        var (last, body) = (lastComponent.Body, newComponent.Body);
        var sameShape = lastComponent.Additional == newComponent.Additional;

        if (last.Index != 0 && (last.Index != body.Index || !sameShape))
            state.Physics.Destroy(last);
        if (body.Index != 0 && sameShape)
            state.Physics.MoveAndRotateTo(body, PositionOf(id), MathHelpers.Deg2Rad(newComponent.Angle));
        else
            newComponent.Body = CreateBody(id, PositionOf(id), newComponent);
    }

    protected abstract PhysicBody CreateBody(EntityId player, Point2F position, T component);

    /// <summary>Spaces the abilities of this kind that the hero still has evenly around him.</summary>
    protected virtual void Spread(EntityId player) { }

    Point2F PositionOf(EntityId player) => state.Players.Positions[player].Position;
}

public abstract class CirclesHook<T>(GameState state) : OrbitHook<T>(state) where T : struct, IBallsComponent
{
    protected override PhysicBody CreateBody(EntityId player, Point2F position, T circles) =>
        State.Physics.CreateBallAbilityBody(player, position, circles.Distance, circles.Radius, circles.Additional);

    protected override void Spread(EntityId player) => AbilityHelpers.ApplyCircleAbilityPositionAndAngle(State, player);
}

public abstract class SwordHook<T>(GameState state) : OrbitHook<T>(state) where T : struct, IOrbitComponent
{
    protected override PhysicBody CreateBody(EntityId player, Point2F position, T sword) =>
        State.Physics.CreateLineAbilityBody(player, position, sword.Radius, sword.Additional);

    protected override void Spread(EntityId player) => AbilityHelpers.ApplySwordAbilityPositionAndAngle(State, player);
}
