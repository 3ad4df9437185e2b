using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Loots;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Loots;

/// <summary>Hearts fly to the heroes after a while, or at once when the door is ready.</summary>
public sealed class HeartsReceiverSystem : ISystem, ISystemInitialize
{
    Matcher<FlyingLoots> lootMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => lootMatcher = state.Loots.CreateMatcher<FlyingLoots>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var loots = lootMatcher.Select(gameState, out var filter);
        foreach (var loot in loots)
        {
            if (!filter.HasArrived(gameState, loot, LootType.Heart)) continue;

            HeartHelpers.ApplyHeartsToPlayers(gameState, filter.Loots[loot.Index].Count);
            gameState.Remove(loot);
        }
    }
}

/// <summary>Experience flies like hearts; every hero gets the whole of it.</summary>
public sealed class ExperienceReceiverSystem : ISystem, ISystemInitialize
{
    Matcher<FlyingLoots> lootMatcher = null!;
    Matcher<PlayerFilter> heroMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        lootMatcher = state.Loots.CreateMatcher<FlyingLoots>();
        heroMatcher = state.Players.CreateMatcher<PlayerFilter>();
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var loots = lootMatcher.Select(gameState, out var filter);
        foreach (var loot in loots)
        {
            if (!filter.HasArrived(gameState, loot, LootType.Experience)) continue;

            AddExperience(gameState, filter.Loots[loot.Index].Count);
            gameState.Remove(loot);
        }
    }

    void AddExperience(GameState gameState, int count)
    {
        using var heroes = heroMatcher.Select(gameState, out var filter);
        foreach (var hero in heroes)
        {
            var total = filter.Experiences[hero.Index].Experience += count;
            if (!gameState.Output.IsGenerate) continue;

            var output = gameState.Output.Enqueue<PlayerExperienceOutput>();
            (output.Player, output.Experience) = (hero, total);
        }
    }

    [Exclude(typeof(DieComponent))]
    public sealed class PlayerFilter
    {
        public PlayerExperienceComponent[] Experiences = null!;
    }
}

/// <summary>The coins of a room are counted together when its door is ready; every hero gets the whole sum.</summary>
public sealed class CoinsReceiverSystem : ISystem, ISystemInitialize
{
    Matcher<LyingLoots> lootMatcher = null!;
    Matcher<PlayerFilter> heroMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        lootMatcher = state.Loots.CreateMatcher<LyingLoots>();
        heroMatcher = state.Players.CreateMatcher<PlayerFilter>();
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        if (!gameState.StateData.IsReadyToOpenDoor) return;

        using var loots = lootMatcher.Select(gameState, out var filter);
        var coins = 0;
        foreach (var loot in loots)
            if (filter.Loots[loot.Index].Type == LootType.Coins)
                coins += filter.Loots[loot.Index].Count;
        if (coins > 0) AddCoins(gameState, coins);

        foreach (var loot in loots)
            if (filter.Loots[loot.Index].Type == LootType.Coins)
                gameState.Remove(loot);
    }

    void AddCoins(GameState gameState, int coins)
    {
        using var heroes = heroMatcher.Select(gameState, out var filter);
        if (heroes.Count == 0) return;

        var info = gameState.Players.PlayerInfos[heroes.Entities[0]].PlayerInfo;
        coins += info.IncreaseMoreCoins + (int)(info.IncreaseMoreCoinsPercent * coins);
        foreach (var hero in heroes)
        {
            var total = filter.Coins[hero.Index].Coins += CoinsHelper.ModifyRound(gameState, coins);
            if (!gameState.Output.IsGenerate) continue;

            var output = gameState.Output.Enqueue<PlayerCoinsOutput>();
            (output.Player, output.Coins) = (hero, total);
        }
    }

    [Exclude(typeof(DieComponent))]
    public sealed class PlayerFilter
    {
        public PlayerCoinsComponent[] Coins = null!;
    }
}

/// <summary>Keys are only taken off the floor: who counts them hears of the drop.</summary>
public sealed class KeysReceiverSystem : ISystem, ISystemInitialize
{
    Matcher<LyingLoots> lootMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => lootMatcher = state.Loots.CreateMatcher<LyingLoots>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        if (!gameState.StateData.IsReadyToOpenDoor) return;

        using var loots = lootMatcher.Select(gameState, out var filter);
        foreach (var loot in loots)
            if (filter.Loots[loot.Index].Type is >= LootType.CommonKey and <= LootType.MythicKey)
                gameState.Remove(loot);
    }
}

/// <summary>Notes the equipment that the heroes take along, one entry for each loot.</summary>
public sealed class EquipmentReceiverSystem : ISystem, ISystemInitialize
{
    Matcher<LyingLoots> lootMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => lootMatcher = state.Loots.CreateMatcher<LyingLoots>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        if (!gameState.StateData.IsReadyToOpenDoor) return;

        using var loots = lootMatcher.Select(gameState, out var filter);
        foreach (var id in loots)
        {
            var loot = filter.Loots[id.Index];
            var collected = loot.Type switch
            {
                LootType.Weapon => gameState.StateData.WeaponIds,
                LootType.Armor => gameState.StateData.ArmorIds,
                LootType.Totem => gameState.StateData.TotemsId,
                LootType.Pet => gameState.StateData.Pets,
                _ => null,
            };
            if (collected == null) continue;

            collected.Add(loot.Id);
            gameState.Remove(id);
        }
    }
}

public sealed class LyingLoots
{
    public LootComponent[] Loots = null!;
}

public sealed class FlyingLoots
{
    public LootLifeTicksComponent[] Lifetimes = null!;
    public LootComponent[] Loots = null!;

    /// <summary>Counts a loot of that type down; true when it reaches the heroes.</summary>
    public bool HasArrived(GameState gameState, EntityId loot, LootType type) =>
        Loots[loot.Index].Type == type && (--Lifetimes[loot.Index].Ticks < 1 || gameState.StateData.IsReadyToOpenDoor);
}
