using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Npcs;

/// <summary>A character leaves as soon as its player has come up to it, and the client goes on from there.</summary>
public sealed class NpcSystem : ISystem, ISystemInitialize
{
    Matcher<EnemyFilter> characterMatcher = null!;
    Matcher<PlayerFilter> playerMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        characterMatcher = state.Enemies.CreateMatcher<EnemyFilter>();
        playerMatcher = state.Players.CreateMatcher<PlayerFilter>();
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var characters = characterMatcher.Select(gameState, out var character);
        if (characters.Count == 0)
            return;

        using var players = playerMatcher.Select(gameState, out var player);
        foreach (var npc in characters)
        {
            var description = gameState.DescriptionsProvider.GetEnemy(character.Enemies[npc.Index].Id)!;
            foreach (var hero in players)
            {
                var index = player.Players[hero.Index].PlayerIndex;
                if (index != character.Npcs[npc.Index].PlayerIndex)
                    continue;
                if (!IsReached(gameState, description, character.Positions[npc.Index].Position, player.Positions[hero.Index].Position))
                    continue;

                gameState.Enemies.Dies[npc] = default;
                if (!gameState.Output.IsGenerate)
                    continue;

                var output = gameState.Output.Enqueue<NpcInteractionOutput>();
                output.Npc = npc;
                output.PlayerIndex = index;
                output.EnemyType = description.Type;
            }
        }
    }

    /// <summary>Most characters stand between the hero and the exit: they are met at their height, however far to the side.</summary>
    static bool IsReached(GameState state, EnemyDescription description, Point2F npc, Point2F player)
    {
        var constants = state.DescriptionsProvider.Constants;
        var distance = MathHelpers.Distance(player, npc);
        var reach = constants.PlayerSizeRadius + description.Size;
        return description.Npc switch
        {
            null => player.Y >= npc.Y - description.Size || distance <= reach + constants.NpcInteractionThreshold,
            { VerticalCollision: true } meeting => player.Y + meeting.VerticalCollisionOffset >= npc.Y - description.Size || distance <= reach,
            _ => distance <= reach,
        };
    }

    [Exclude(typeof(NpcInteractionComponent))]
    public sealed class EnemyFilter
    {
        public NpcComponent[] Npcs = null!;
        public EnemyComponent[] Enemies = null!;
        public PositionComponent[] Positions = null!;
    }

    [Exclude(typeof(DieComponent))]
    public sealed class PlayerFilter
    {
        public PositionComponent[] Positions = null!;
        public PlayerComponent[] Players = null!;
    }
}
