using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Pets;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Managers;

/// <summary>Pets of the heroes.</summary>
public sealed class PetEntityManager : GameEntityManager
{
    public readonly ITable<PetComponent> Pets;
    public readonly ITable<PositionComponent> Positions;
    public readonly ITable<PreviousPositionComponent> PreviousPositions;
    public readonly ITable<ActorTypeComponent> ActorTypes;
    public readonly ITable<NodeGraphComponent> NodeGraph;
    public readonly ITable<PetStateBehaviourComponent> StateBehaviour;
    public readonly ITable<TargetComponent> Targets;
    public readonly ITable<PetMoveTargetComponent> MoveTargets;
    public readonly ITable<MultishootComponent> Multishoot;
    public readonly ITable<PhysicComponent> Physics;

    public PetEntityManager(GameState state) : base(state)
    {
        Register(out Pets);
        Register(out Positions);
        Register(out PreviousPositions);
        Register(out ActorTypes);
        Register(out NodeGraph);
        Register(out StateBehaviour);
        Register(out Targets);
        Register(out MoveTargets, new PetMoveTargetComponent.Hook(state.StatePool));
        Register(out Multishoot);
        Register(out Physics, new PhysicComponentHook(state));
    }
}
