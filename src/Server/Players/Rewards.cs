using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;

namespace Server.Players;

/// <summary>From a bundle group of the settings to things in the player's hands.</summary>
static class Rewards
{
    /// <summary>Gives one thing for each row of the bundle. Gold grows with the player's chapter where <paramref name="scaleGold"/> says so.</summary>
    public static void GiveReward(this Player player, int bundleGroup, bool scaleGold)
    {
        foreach (var loot in player.Draw(bundleGroup)) player.Give(loot, scaleGold);
    }

    /// <summary>One loot row for each row of the bundle; where a tier has several, their weights decide.</summary>
    public static List<LootDescriptor> Draw(this Player player, int bundleGroup)
    {
        var drawn = new List<LootDescriptor>();
        foreach (var bundle in player.Settings.Bundles.Where(row => row.Group == bundleGroup))
            if (Choose(player.Settings.Loots.Where(row => row.Tier == bundle.LootTier).ToArray(), row => row.Weight) is { } loot)
                drawn.Add(loot);
        return drawn;
    }

    public static void Give(this Player player, LootDescriptor loot, bool scaleGold)
    {
        var belongings = player.Belongings;
        switch (loot.Type)
        {
            case LootItemType.Energy: belongings.AddEnergy(loot.Amount); break;
            case LootItemType.Crystal: belongings.AddCrystals(loot.Amount); break;
            case LootItemType.Xp: belongings.AddXp(loot.Amount); break;
            case LootItemType.Gold:
                belongings.AddGold(scaleGold ? player.Settings.ApplyCurrencyCoefficientAndRoundUp(loot.Amount, player.CurrentChapter()) : loot.Amount);
                break;
            case >= LootItemType.CommonKey and <= LootItemType.MythicKey:
                belongings.AddKeys(ResourceItemType.CommonKey + (loot.Type - LootItemType.CommonKey), loot.Amount);
                break;
            case LootItemType.Avatar when loot.Avatar is not null: belongings.Add(loot.Avatar.Type); break;
            case LootItemType.SpecificItem or >= LootItemType.Equipment and <= LootItemType.EquipmentPet:
                for (var i = 0; i < Math.Max(loot.Amount, 1); i++)
                    if (player.ChooseItem(loot) is { } item)
                        belongings.Add(item);
                break;
        }
    }

    /// <summary>A new item of this descriptor, not worn.</summary>
    public static EquipmentItemDto NewItem(this EquipmentDescriptor descriptor) =>
        new() { Id = ObjectId.New(), DescriptorId = descriptor.Id, ItemType = descriptor.Type, Level = 1 };

    /// <summary>Picks by weight; null when there is nothing to pick from. Without any weight all have the same chance.</summary>
    public static T? Choose<T>(IReadOnlyList<T> rows, Func<T, double> weigh) where T : class
    {
        var all = rows.Sum(row => Math.Max(weigh(row), 0));
        if (all <= 0) return rows.Count == 0 ? null : rows[Random.Shared.Next(rows.Count)];

        var left = Random.Shared.NextDouble() * all;
        foreach (var row in rows)
            if ((left -= Math.Max(weigh(row), 0)) < 0)
                return row;
        return rows.Last(row => weigh(row) > 0);
    }

    /// <summary>The item that the loot names, else any of its kind and rarity.</summary>
    static EquipmentItemDto? ChooseItem(this Player player, LootDescriptor loot)
    {
        var items = player.Settings.Items.OfType<EquipmentDescriptor>();
        var named = loot.Item?.Id ?? loot.ItemId;
        if (named is not null) return items.FirstOrDefault(row => row.Id == named)?.NewItem();

        var kind = loot.IsSpecializedEquipment() ? (EquipmentItemType?)(loot.Type - LootItemType.EquipmentWeapon) : null;
        return Choose(items.Where(row => row.Rarity == loot.Rarity && (kind is null || row.Type == kind)).ToArray(), _ => 1)?.NewItem();
    }
}
