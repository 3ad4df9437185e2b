using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Pets;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Systems.Pets;

/// <summary>Runs the behaviour of every pet that has one.</summary>
public sealed class PetGraphSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> petMatcher = null!;
    PetInfo info = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        petMatcher = state.Pets.CreateMatcher<Filter>();
        info = new PetInfo(state.Pets.StateBehaviour, state.Pets.Positions);
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var pets = petMatcher.Select(gameState);
        foreach (var id in pets)
        {
            var pet = gameState.Pets.Pets[id];
            if (gameState.DescriptionsProvider.GetGraphByPetId(pet.Id) is not { } graph)
                continue;

            info.EntityId = id;
            info.Id = pet.Id;
            info.Level = pet.Level;
            info.Owner = pet.Owner;
            graph.Execute(gameState.Pets.NodeGraph, id, tick, gameState, info);
        }
    }

    public sealed class Filter
    {
        public NodeGraphComponent[] GraphComponents = null!;
        public PetComponent[] PetComponents = null!;
        public PositionComponent[] PositionComponents = null!;
        public PetStateBehaviourComponent[] StateBehaviourComponents = null!;
    }
}
