using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Buddies;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Components.Pets;

namespace Kalvo.Engine.Game.Objects;

/// <summary>
/// The actor whose behaviour is running. One object serves all entities of a kind, one after the other. The components are looked up at every use:
/// a node may create entities, and then the tables grow and a reference from before leads to the old array.
/// </summary>
public interface IActorInfo
{
    EntityId Actor { get; }

    /// <summary>The counter of the node on which the actor stands.</summary>
    ref int RemainingTicks { get; }
    ref PositionComponent PositionComponent { get; }
}

/// <inheritdoc cref="IActorInfo"/>
public abstract class ActorInfo<TState>(ITable<TState> states, ITable<PositionComponent> positions) : IActorInfo where TState : struct, IComponent
{
    public EntityId EntityId;

    /// <summary>The number of its description.</summary>
    public int Id;
    public int Level;

    public EntityId Actor => EntityId;
    public abstract ref int RemainingTicks { get; }
    public ref TState StateComponent => ref states.RawComponents[EntityId.Index];
    public ref PositionComponent PositionComponent => ref positions.RawComponents[EntityId.Index];
}

public sealed class EnemyInfo(ITable<EnemyStateBehaviourComponent> states, ITable<PositionComponent> positions)
    : ActorInfo<EnemyStateBehaviourComponent>(states, positions)
{
    public override ref int RemainingTicks => ref StateComponent.RemainingTicks;
}

public sealed class PetInfo(ITable<PetStateBehaviourComponent> states, ITable<PositionComponent> positions)
    : ActorInfo<PetStateBehaviourComponent>(states, positions)
{
    public EntityId Owner;

    public override ref int RemainingTicks => ref StateComponent.RemainingTicks;
}

public sealed class BuddyInfo(ITable<BuddyStateBehaviourComponent> states, ITable<PositionComponent> positions)
    : ActorInfo<BuddyStateBehaviourComponent>(states, positions)
{
    public EntityId Owner;

    public override ref int RemainingTicks => ref StateComponent.RemainingTicks;
}
