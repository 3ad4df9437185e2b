using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;

namespace Server.Players;

/// <summary>Draws the loot of a bundle group and gives it to the player.</summary>
static class Rewards
{
    /// <summary>Gives one thing for each row of the bundle. Gold grows with the player's chapter where <paramref name="scaleGold"/> says so.</summary>
    public static void GiveReward(this Player player, int bundleGroup, bool scaleGold)
    {
        foreach (var loot in player.Draw(bundleGroup)) player.Give(loot, scaleGold);
    }

    /// <summary>One loot row for each row of the bundle; where a tier has several, their weights decide.</summary>
    public static List<LootDescriptor> Draw(this Player player, int bundleGroup) =>
    [
        .. player.Settings.Bundles.Where(bundle => bundle.Group == bundleGroup)
            .Select(bundle => RandomChoice.Choose([.. player.Settings.Loots.Where(row => row.Tier == bundle.LootTier)], row => row.Weight))
            .OfType<LootDescriptor>(),
    ];

    public static void Give(this Player player, LootDescriptor loot, bool scaleGold)
    {
        var inventory = player.Inventory;
        switch (loot.Type)
        {
            case LootItemType.Energy:
                inventory.AddEnergy(loot.Amount);
                break;
            case LootItemType.Crystal:
                inventory.AddCrystals(loot.Amount);
                break;
            case LootItemType.Xp:
                inventory.AddXp(loot.Amount);
                break;
            case LootItemType.Gold:
                inventory.AddGold(scaleGold ? player.Settings.ApplyCurrencyCoefficientAndRoundUp(loot.Amount, player.CurrentChapter()) : loot.Amount);
                break;
            case >= LootItemType.CommonKey and <= LootItemType.MythicKey:
                inventory.AddKeys(ResourceItemType.CommonKey + (loot.Type - LootItemType.CommonKey), loot.Amount);
                break;
            case LootItemType.Avatar when loot.Avatar is not null:
                inventory.Add(loot.Avatar.Type);
                break;
            case LootItemType.SpecificItem or (>= LootItemType.Equipment and <= LootItemType.EquipmentPet):
                for (var i = 0; i < Math.Max(loot.Amount, 1); i++)
                    if (ChooseItem(player.Settings, loot) is { } item)
                        inventory.Add(item.NewItem());
                break;
        }
    }

    /// <summary>The item that the loot names, else any of its kind and rarity.</summary>
    static EquipmentDescriptor? ChooseItem(GameSettings settings, LootDescriptor loot)
    {
        if ((loot.Item?.Id ?? loot.ItemId) is { } named) return settings.FindEquipment(named);

        var kind = loot.IsSpecializedEquipment() ? (EquipmentItemType?)(loot.Type - LootItemType.EquipmentWeapon) : null;
        return RandomChoice.Choose([.. settings.AllEquipment().Where(row => row.Rarity == loot.Rarity && (kind is null || row.Type == kind))]);
    }
}
