using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Enemies;

namespace Kalvo.Engine.Game.Systems.Npcs;

/// <summary>A character can be met after a delay, which for most begins only when the door is ready. A delay of n ends on run n + 1.</summary>
public sealed class NpcInteractionSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> characterMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => characterMatcher = state.Enemies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        if (gameState.Enemies.NpcInteractions.Count == 0)
            return;

        using var characters = characterMatcher.Select(gameState, out var filter);
        foreach (var character in characters)
        {
            var description = gameState.DescriptionsProvider.GetEnemy(filter.Enemies[character.Index].Id)!.Npc;
            var isWaitingForDoor = description?.NpcInteractionType != NpcInteractionType.AnyTime;
            if (isWaitingForDoor && !gameState.StateData.IsReadyToOpenDoor)
                continue;

            if (--filter.Interactions[character.Index].RemainingTicks < 0)
                gameState.Enemies.NpcInteractions.Delete(character);
        }
    }

    public sealed class Filter
    {
        public EnemyComponent[] Enemies = null!;
        public NpcInteractionComponent[] Interactions = null!;
    }
}
