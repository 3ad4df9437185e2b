using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Components.Loots;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Systems.Loots;

/// <summary>
/// What enemies leave behind. Each of these systems sees a dying enemy once, between its death and its removal; how they are
/// ordered, and what each draws, decides what drops.
/// </summary>
public sealed class DyingEnemies
{
    public EnemyComponent[] Enemies = null!;
    public DieComponent[] Dies = null!;
    public PositionComponent[] Positions = null!;
}

/// <summary>Hearts come from the enemy's own data or else, now and then, by chance.</summary>
public sealed class EnemyDropHeartsSystem : ISystem, ISystemInitialize
{
    Matcher<DyingEnemies> dyingMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => dyingMatcher = state.Enemies.CreateMatcher<DyingEnemies>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var enemies = dyingMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies)
        {
            var count = GetHearts(gameState, filter.Enemies[enemy.Index]);
            if (count == 0) continue;

            var heart = LootHelper.Drop(gameState, filter.Positions[enemy.Index].Position, new LootInfo { Type = LootType.Heart, Count = count }, count);
            gameState.Loots.Lifetimes[heart] = new LootLifeTicksComponent { Ticks = gameState.DescriptionsProvider.Constants.LootLifeTicks };
        }
    }

    static int GetHearts(GameState gameState, in EnemyComponent enemy)
    {
        var count = 0;
        foreach (var loot in EnemyLevel(gameState, enemy).Loots ?? [])
            if (loot.Type == LootType.Heart)
                count = loot.Count;
        if (count != 0) return count;

        var enemies = gameState.StateData.CombatEnemies;
        return enemies >= 1 && gameState.Random.NextBool(gameState.Configuration.Modifiers.DropHeartChance / enemies) ? 1 : 0;
    }

    internal static EnemyLevelDescription EnemyLevel(GameState gameState, in EnemyComponent enemy) =>
        gameState.DescriptionsProvider.GetEnemy(enemy.Id)!.GetLevel(enemy.Level);
}

public sealed class EnemyDropCoinsSystem : ISystem, ISystemInitialize
{
    Matcher<DyingEnemies> dyingMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => dyingMatcher = state.Enemies.CreateMatcher<DyingEnemies>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var enemies = dyingMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies)
        {
            var coins = EnemyDropHeartsSystem.EnemyLevel(gameState, filter.Enemies[enemy.Index]).Coins;
            if (HasKillerAbility(gameState, filter.Dies[enemy.Index], PlayerPassiveAbility.IncreaseCoins))
                coins = (int)(coins + gameState.DescriptionsProvider.Constants.PlayerIncreaseCoinsPercent * coins);
            if (coins <= 0) continue;

            var count = LootHelper.TakeAllowance(gameState, LootType.Coins, coins);
            if (count == 0) continue;

            // The battle's own percentage is shown at once, but counted only when the coins are picked up.
            LootHelper.Drop(gameState, filter.Positions[enemy.Index].Position, new LootInfo { Type = LootType.Coins, Count = count }, CoinsHelper.ModifyFloor(gameState, count));
        }
    }

    internal static bool HasKillerAbility(GameState gameState, in DieComponent die, PlayerPassiveAbility ability) =>
        gameState.Players.Contains(die.Attacker) && gameState.Players.Abilities[die.Attacker].Count(ability) > 0;
}

public sealed class EnemyDropExperienceSystem : ISystem, ISystemInitialize
{
    Matcher<DyingEnemies> dyingMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => dyingMatcher = state.Enemies.CreateMatcher<DyingEnemies>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var enemies = dyingMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies)
        {
            var experience = ExperienceHelper.Modify(gameState, EnemyDropHeartsSystem.EnemyLevel(gameState, filter.Enemies[enemy.Index]).Experience);
            if (EnemyDropCoinsSystem.HasKillerAbility(gameState, filter.Dies[enemy.Index], PlayerPassiveAbility.IncreaseExperience))
                experience = (int)(experience + gameState.DescriptionsProvider.Constants.PlayerIncreaseExperiencePercnet * experience);
            if (experience <= 0) continue;

            var count = LootHelper.TakeAllowance(gameState, LootType.Experience, experience);
            if (count == 0) continue;

            var loot = LootHelper.Drop(gameState, filter.Positions[enemy.Index].Position, new LootInfo { Type = LootType.Experience, Count = count }, count);
            gameState.Loots.Lifetimes[loot] = new LootLifeTicksComponent { Ticks = gameState.DescriptionsProvider.Constants.LootLifeTicks };
        }
    }
}

/// <summary>Weapons, armours, totems and pets: those the enemy's data names, then those that chance gives.</summary>
public sealed class EnemyDropEquipmentsSystem : ISystem, ISystemInitialize
{
    static readonly LootType[] EquipmentTypes = [LootType.Armor, LootType.Pet, LootType.Totem, LootType.Weapon];

    readonly Dictionary<LootType, int[]> commonItems = [];
    Matcher<DyingEnemies> dyingMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state)
    {
        dyingMatcher = state.Enemies.CreateMatcher<DyingEnemies>();
        var provider = state.DescriptionsProvider;
        commonItems[LootType.Weapon] = [.. provider.Weapons.Where(item => item.Rarity == RarityKind.Common && item.Type != 0).Select(item => item.Id)];
        commonItems[LootType.Armor] = [.. provider.Armors.Where(item => item.Rarity == RarityKind.Common && item.Type != 0).Select(item => item.Id)];
        commonItems[LootType.Totem] = [.. provider.Totems.Where(item => item.Rarity == RarityKind.Common && item.Type != 0).Select(item => item.Id)];
        commonItems[LootType.Pet] = [.. provider.Pets.Where(item => item.Rarity == RarityKind.Common && item.Type != 0).Select(item => item.Id)];
    }

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var enemies = dyingMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies)
        {
            var position = filter.Positions[enemy.Index].Position;
            foreach (var loot in EnemyDropHeartsSystem.EnemyLevel(gameState, filter.Enemies[enemy.Index]).Loots ?? [])
                if (loot.Count > 0 && commonItems.ContainsKey(loot.Type))
                    Drop(gameState, position, loot.Id, loot.Type, loot.Count);

            foreach (var type in EquipmentTypes)
                if (gameState.Configuration.DropProvider?.Get(type) is { Count: > 0 } drop && gameState.Random.NextBool(drop.Chance)
                    && GetRandomId(gameState, type) is >= 0 and var id)
                    Drop(gameState, position, id, drop.LootType, drop.Count);
        }
    }

    static void Drop(GameState gameState, Point2F position, int id, LootType type, int count)
    {
        var taken = LootHelper.TakeAllowance(gameState, type, count);
        if (taken > 0) LootHelper.Drop(gameState, position, new LootInfo { Id = id, Type = type, Count = count }, taken);
    }

    int GetRandomId(GameState gameState, LootType lootType)
    {
        var items = commonItems[lootType];
        return items.Length == 0 ? -1 : items[gameState.Random.Next(items.Length)];
    }
}

/// <summary>What the level's author has given to this very enemy: keys and the like.</summary>
public sealed class EnemyDropExtraSystem : ISystem, ISystemInitialize
{
    Matcher<DyingEnemies> dyingMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => dyingMatcher = state.Enemies.CreateMatcher<DyingEnemies>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var enemies = dyingMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies)
        {
            var objectId = filter.Enemies[enemy.Index].ObjectId;
            if (objectId <= 0 || !gameState.LevelEnemies.TryGetValue(objectId, out var placed)) continue;

            foreach (var loot in placed.Extra?.Loots ?? [])
                LootHelper.Drop(gameState, filter.Positions[enemy.Index].Position, new LootInfo { Id = loot.Id, Type = loot.Type, Count = loot.Count }, loot.Count);
        }
    }
}
