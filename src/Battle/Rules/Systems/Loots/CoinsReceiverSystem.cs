using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Loots;

/// <summary>The coins of a room are counted together when its door is ready, and rounded once. Every living hero gets the whole sum.</summary>
public sealed class CoinsReceiverSystem : ISystem, ISystemInitialize
{
    Matcher<PlayerFilter> heroMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => heroMatcher = state.Players.CreateMatcher<PlayerFilter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        if (!gameState.StateData.IsReadyToOpenDoor)
            return;

        var table = gameState.Loots.Loots;
        using var loots = table.Owners(gameState);
        var coins = 0;
        foreach (var loot in loots)
            if (table[loot].Type == LootType.Coins)
                coins += table[loot].Count;

        if (coins > 0)
            AddCoins(gameState, coins);
        foreach (var loot in loots)
            if (table[loot].Type == LootType.Coins)
                gameState.Remove(loot);
    }

    void AddCoins(GameState gameState, int coins)
    {
        using var heroes = heroMatcher.Select(gameState, out var filter);
        if (heroes.Count == 0)
            return;

        // The first hero's bonus counts for all.
        var info = gameState.Players.PlayerInfos[heroes.Entities[0]].PlayerInfo;
        coins += info.IncreaseMoreCoins + (int)(info.IncreaseMoreCoinsPercent * coins);
        foreach (var hero in heroes)
        {
            var total = filter.Coins[hero.Index].Coins += CoinsHelper.ModifyRound(gameState, coins);
            if (!gameState.Output.IsGenerate)
                continue;

            var output = gameState.Output.Enqueue<PlayerCoinsOutput>();
            output.Player = hero;
            output.Coins = total;
        }
    }

    [Exclude(typeof(DieComponent))]
    public sealed class PlayerFilter
    {
        public PlayerCoinsComponent[] Coins = null!;
    }
}
