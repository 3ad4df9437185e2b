using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Pets;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Entities;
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
            if (gameState.DescriptionsProvider.GetGraphByPetId(pet.Id) is not { } graph) continue;

            (info.EntityId, info.Id, info.Level, info.Owner) = (id, pet.Id, pet.Level, pet.Owner);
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

/// <summary>The further shots of a pet's attack; they come even from a pet without behaviour.</summary>
public sealed class PetMultiShootSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> petMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => petMatcher = state.Pets.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var pets = petMatcher.Select(gameState);
        foreach (var pet in pets)
        {
            var multishot = gameState.Pets.Multishoot[pet];
            if (multishot.Ticks >= 1)
            {
                multishot.Ticks--;
                gameState.Pets.Multishoot[pet] = multishot;
                continue;
            }

            if (multishot.Count > 0) Fire(gameState, pet, multishot);
            if (--multishot.Count <= 0)
            {
                gameState.Pets.Multishoot.Delete(pet);
                continue;
            }

            multishot.Ticks = multishot.TotalTicks - 1;
            gameState.Pets.Multishoot[pet] = multishot;
        }
    }

    static void Fire(GameState gameState, EntityId pet, in MultishootComponent multishot)
    {
        if (multishot.Type == MultishootType.Line)
        {
            ref readonly var line = ref multishot.LineDefinition;
            Pet.CreateLines(gameState, line.StartPosition, line.TargetPosition, line.Attack.WeaponAbility.Front,
                gameState.DescriptionsProvider.Constants.ShotOffset, line.Damage, line.Attack);
            return;
        }

        var definition = multishot.Definition;
        definition.StartPosition = gameState.Pets.Positions[pet].Position;
        gameState.Bullets.Attack(definition, multishot.Ability, multishot.AfterDeathAbility);
    }

    public sealed class Filter
    {
        public MultishootComponent[] MultishootComponents = null!;
        public PositionComponent[] PositionComponents = null!;
    }
}
