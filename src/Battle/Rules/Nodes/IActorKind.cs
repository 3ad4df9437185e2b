using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Nodes;

/// <summary>
/// What differs between enemies, pets and buddies, for the nodes that serve more than one of them. The base class of each
/// kind's own nodes answers for its kind.
/// </summary>
public interface IActorKind<TInfo>
{
    /// <summary>Its radius.</summary>
    static abstract float SizeOf(TInfo actor, GameState state);

    static abstract MoveAbility MoveAbilityOf(TInfo actor, GameState state);

    /// <summary>Where its target stands; nowhere when it has none, or that one is gone.</summary>
    static abstract Point2F? TargetPositionOf(TInfo actor, GameState state);

    /// <summary>Moves the place to the middle of a free tile around it; false when there is none.</summary>
    static abstract bool TryPickPlace(GameState state, float radius, ref Point2F place, MoveAbility ability);

    /// <summary>Makes a borrowed path the way that the actor walks next.</summary>
    static abstract void StoreWay(TInfo actor, GameState state, List<Point2F> path, Point2F goal);
}

/// <summary>Pets and buddies belong to a hero and fight enemies.</summary>
public interface ICompanionKind<TInfo> : IActorKind<TInfo>
{
    static abstract EntityId OwnerOf(TInfo companion);

    static abstract EntityId TargetOf(TInfo companion);

    /// <summary>Makes the best of these enemies its target; false when none will do.</summary>
    static abstract bool TryFindTarget(TInfo companion, GameState state, EntityList enemies, bool ignoreObstacle, float distance);
}
