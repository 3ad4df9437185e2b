using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Loots;
using Kalvo.Engine.Game.Components.Shareds;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Helpers;

public static class LootHelper
{
    /// <summary>Where a loot lands around a point. It draws the distance first, then the angle.</summary>
    public static Point2F GetLootPosition(GameState state, Point2F position, float radius)
    {
        var distance = state.Random.Next(radius / 3f, radius);
        var angle = state.Random.Next(360f);
        return PositionHelper.ClampToLevel(state, position + MathHelpers.PolarDeg(distance, angle));
    }

    public static EntityId CreateLoot(GameState state, Point2F position, LootInfo loot)
    {
        var id = state.CreateEntity<LootEntityManager>();
        state.Loots.Loots[id] = new LootComponent { Id = loot.Id, Type = loot.Type, Count = loot.Count };
        state.Loots.Positions[id] = new PositionComponent { Position = position };
        return id;
    }

    /// <summary>What a battle may give in all. Keys are placed by hand and never capped.</summary>
    public static SharedLootAvailableComponent GetMaxLoot(LootLimit? lootLimit)
    {
        const int all = int.MaxValue;
        var limit = lootLimit ?? new LootLimit { Xp = all, Gold = all, Crystals = all, Weapons = all, Armors = all, Pets = all, Totems = all };
        return new SharedLootAvailableComponent
        {
            Xp = limit.Xp, Coins = limit.Gold, Crystals = limit.Crystals,
            Weapons = limit.Weapons, Armors = limit.Armors, Pets = limit.Pets, Totems = limit.Totems,
        };
    }

    /// <summary>Takes up to that many from what the battle may still give; 0 when nothing is left.</summary>
    internal static int TakeAllowance(GameState state, LootType type, int wanted)
    {
        var available = state.Shared.GetComponent<SharedLootAvailableComponent>();
        var left = available.GetValue(type);
        if (left <= 0 || wanted <= 0)
            return 0;

        var taken = Math.Min(wanted, left);
        available.SetValue(type, left - taken);
        state.Shared.SetComponent(available);
        return taken;
    }

    /// <summary>Lets an enemy drop a loot. The views may be told another count than the one that lies there.</summary>
    internal static EntityId Drop(GameState state, Point2F source, LootInfo loot, int shownCount)
    {
        var position = GetLootPosition(state, source, state.DescriptionsProvider.Constants.LootDropRadius);
        var id = CreateLoot(state, position, loot);
        if (!state.Output.IsGenerate)
            return id;

        var output = state.Output.Enqueue<SpawnLootOutput>();
        output.UniqueId = id;
        output.Position = position;
        output.SourcePosition = source;
        output.LootId = loot.Id;
        output.LootType = loot.Type;
        output.Count = shownCount;
        return id;
    }
}

public static class CoinsHelper
{
    public static int ModifyFloor(GameState gameState, int coins) => (int)(gameState.Configuration.Modifiers.CoinsPercent * coins);

    public static int ModifyRound(GameState gameState, int coins) => MathHelpers.RoundToInt(gameState.Configuration.Modifiers.CoinsPercent * coins);
}

public static class ExperienceHelper
{
    public static int Modify(GameState gameState, int experience) => (int)(gameState.Configuration.Modifiers.ExperiencePercent * experience);
}

public static class HeartHelpers
{
    public static void ApplyHeartsToPlayers(GameState state, int count) => PlayerHelpers.ApplyHeartsToPlayers(state, count);
}
