using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Buddies;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Systems.Buddies;

/// <summary>Runs the behaviour of every buddy that has one.</summary>
public sealed class BuddyGraphSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> buddyMatcher = null!;
    BuddyInfo info = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        buddyMatcher = state.Buddies.CreateMatcher<Filter>();
        info = new BuddyInfo(state.Buddies.StateBehaviour, state.Buddies.Positions);
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var buddies = buddyMatcher.Select(gameState);
        foreach (var id in buddies)
        {
            var buddy = gameState.Buddies.Buddies[id];
            if (gameState.DescriptionsProvider.GetGraphByBuddyId(buddy.Id) is not { } graph)
                continue;

            info.EntityId = id;
            info.Id = buddy.Id;
            info.Owner = buddy.Owner;
            graph.Execute(gameState.Buddies.NodeGraph, id, tick, gameState, info);
        }
    }

    public sealed class Filter
    {
        public NodeGraphComponent[] Cursors = null!;
        public BuddyComponent[] Buddies = null!;
        public PositionComponent[] Positions = null!;
        public BuddyStateBehaviourComponent[] States = null!;
    }
}
