using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Loots;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Systems.Loots;

/// <summary>
/// Something that enemies leave behind. Each of these systems sees a dying enemy once, between its death and its removal; how
/// they are ordered, and what each draws, decides what drops.
/// </summary>
public abstract class EnemyDropSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var enemies = gameState.Enemies;
        using var dying = enemies.Dies.Owners(gameState);
        foreach (var id in dying)
        {
            var enemy = enemies.Enemies[id];
            var level = gameState.DescriptionsProvider.GetEnemy(enemy.Id)!.GetLevel(enemy.Level);
            Drop(gameState, new Victim(level, enemy.ObjectId, enemies.Positions[id].Position, enemies.Dies[id].Attacker));
        }
    }

    protected abstract void Drop(GameState gameState, in Victim victim);

    /// <summary>Drops something that flies to the heroes after a while.</summary>
    protected static void DropFlying(GameState gameState, Point2F source, LootType type, int count)
    {
        var loot = LootHelper.Drop(gameState, source, new LootInfo { Type = type, Count = count }, count);
        gameState.Loots.Lifetimes[loot] = new LootLifeTicksComponent { Ticks = gameState.DescriptionsProvider.Constants.LootLifeTicks };
    }

    protected readonly record struct Victim(EnemyLevelDescription Level, int ObjectId, Point2F Position, EntityId Killer);
}

/// <summary>Hearts come from the enemy's own data or else, now and then, by chance.</summary>
public sealed class EnemyDropHeartsSystem : EnemyDropSystem
{
    protected override void Drop(GameState gameState, in Victim victim)
    {
        var count = 0;
        foreach (var loot in victim.Level.Loots ?? [])
            if (loot.Type == LootType.Heart)
                count = loot.Count;

        // The chance is that of the whole room, shared out among its fighters.
        var fighters = gameState.StateData.CombatEnemies;
        if (count == 0 && fighters >= 1 && gameState.Random.NextBool(gameState.Configuration.Modifiers.DropHeartChance / fighters))
            count = 1;
        if (count != 0)
            DropFlying(gameState, victim.Position, LootType.Heart, count);
    }
}

/// <summary>The views are told the coins with the battle's percentage; the loot itself gets that only when it is picked up.</summary>
public sealed class EnemyDropCoinsSystem : EnemyDropSystem
{
    protected override void Drop(GameState gameState, in Victim victim)
    {
        var coins = victim.Level.Coins;
        if (PlayerHelpers.HasPerk(gameState, victim.Killer, PlayerPassiveAbility.IncreaseCoins))
            coins = (int)(coins + gameState.DescriptionsProvider.Constants.PlayerIncreaseCoinsPercent * coins);

        var loot = new LootInfo { Type = LootType.Coins, Count = LootHelper.TakeAllowance(gameState, LootType.Coins, coins) };
        if (loot.Count > 0)
            LootHelper.Drop(gameState, victim.Position, loot, CoinsHelper.ModifyFloor(gameState, loot.Count));
    }
}

public sealed class EnemyDropExperienceSystem : EnemyDropSystem
{
    protected override void Drop(GameState gameState, in Victim victim)
    {
        var experience = ExperienceHelper.Modify(gameState, victim.Level.Experience);
        if (PlayerHelpers.HasPerk(gameState, victim.Killer, PlayerPassiveAbility.IncreaseExperience))
            experience = (int)(experience + gameState.DescriptionsProvider.Constants.PlayerIncreaseExperiencePercnet * experience);

        var count = LootHelper.TakeAllowance(gameState, LootType.Experience, experience);
        if (count > 0)
            DropFlying(gameState, victim.Position, LootType.Experience, count);
    }
}

/// <summary>Weapons, armours, totems and pets: those the enemy's data names, then common ones that chance gives.</summary>
public sealed class EnemyDropEquipmentsSystem : EnemyDropSystem, ISystemInitialize
{
    static readonly LootType[] EquipmentTypes = [LootType.Armor, LootType.Pet, LootType.Totem, LootType.Weapon];

    readonly Dictionary<LootType, int[]> commonItems = [];

    public void OnInitialize(EngineContext context, GameState state)
    {
        var provider = state.DescriptionsProvider;
        commonItems[LootType.Weapon] = CommonIds(provider.Weapons.Where(item => item.Type != 0));
        commonItems[LootType.Armor] = CommonIds(provider.Armors.Where(item => item.Type != 0));
        commonItems[LootType.Totem] = CommonIds(provider.Totems.Where(item => item.Type != 0));
        commonItems[LootType.Pet] = CommonIds(provider.Pets.Where(item => item.Type != 0));

        static int[] CommonIds(IEnumerable<IEquipmentDescription> items) => [.. from item in items where item.Rarity == RarityKind.Common select item.Id];
    }

    protected override void Drop(GameState gameState, in Victim victim)
    {
        foreach (var loot in victim.Level.Loots ?? [])
            if (commonItems.ContainsKey(loot.Type))
                DropItem(gameState, victim.Position, new LootInfo { Id = loot.Id, Type = loot.Type, Count = loot.Count });

        // Chance and item are drawn even where the battle may give no more.
        foreach (var type in EquipmentTypes)
        {
            if (gameState.Configuration.DropProvider?.Get(type) is not { Count: > 0 } drop || !gameState.Random.NextBool(drop.Chance))
                continue;

            var id = GetRandomId(gameState, type);
            if (id != -1)
                DropItem(gameState, victim.Position, new LootInfo { Id = id, Type = drop.LootType, Count = drop.Count });
        }
    }

    static void DropItem(GameState gameState, Point2F source, LootInfo loot)
    {
        var taken = LootHelper.TakeAllowance(gameState, loot.Type, loot.Count);
        if (taken > 0)
            LootHelper.Drop(gameState, source, loot, taken);
    }

    int GetRandomId(GameState gameState, LootType lootType)
    {
        var items = commonItems[lootType];
        return items.Length == 0 ? -1 : items[gameState.Random.Next(items.Length)];
    }
}

/// <summary>What the level's author has given to this very enemy: keys and the like.</summary>
public sealed class EnemyDropExtraSystem : EnemyDropSystem
{
    protected override void Drop(GameState gameState, in Victim victim)
    {
        if (victim.ObjectId <= 0 || !gameState.LevelEnemies.TryGetValue(victim.ObjectId, out var placed))
            return;

        foreach (var loot in placed.Extra?.Loots ?? [])
            LootHelper.Drop(gameState, victim.Position, new LootInfo { Id = loot.Id, Type = loot.Type, Count = loot.Count }, loot.Count);
    }
}
