using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Buddies;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Managers;

/// <summary>Heroes of other players who fight along.</summary>
public sealed class BuddyEntityManager : GameEntityManager
{
    public readonly ITable<BuddyComponent> Buddies;
    public readonly ITable<PositionComponent> Positions;
    public readonly ITable<ActorTypeComponent> ActorTypes;
    public readonly ITable<PhysicComponent> Physics;
    public readonly ITable<NodeGraphComponent> NodeGraph;
    public readonly ITable<BuddyStateBehaviourComponent> StateBehaviour;
    public readonly ITable<BuddyAttackInfoComponent> AttackInfos;
    public readonly ITable<WeaponComponent> Weapons;
    public readonly ITable<TargetComponent> Targets;
    public readonly ITable<BuddyMoveTargetComponent> MoveTargets;
    public readonly ITable<PreviousPositionComponent> PreviousPositions;
    public readonly ITable<MultishootComponent> Multishoot;

    public BuddyEntityManager(GameState state) : base(state)
    {
        Register(out Buddies);
        Register(out Positions);
        Register(out ActorTypes);
        Register(out Physics, new PhysicComponentHook(state));
        Register(out NodeGraph);
        Register(out StateBehaviour);
        Register(out AttackInfos);
        Register(out Weapons);
        Register(out Targets);
        Register(out MoveTargets, new BuddyMoveTargetComponent.Hook(state.StatePool));
        Register(out PreviousPositions);
        Register(out Multishoot);
    }
}
