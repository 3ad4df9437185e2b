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
        foreach (var loot in player.Draw(bundleGroup))
            player.Give(loot, scaleGold);
    }

    /// <summary>One loot row for each row of the bundle; where a tier has several, their weights decide.</summary>
    public static List<LootDescriptor> Draw(this Player player, int bundleGroup) =>
    [
        .. player.Settings.Bundles.Where(bundle => bundle.Group == bundleGroup)
            .Select(bundle => RandomChoice.Choose([.. player.Settings.Loots.Where(row => row.Tier == bundle.LootTier)], row => row.Weight))
            .OfType<LootDescriptor>(),
    ];

    public static void Give(this Player player, LootDescriptor loot, bool scaleGold) => player.Give(player.Pack([loot], scaleGold));

    public static void Give(this Player player, LootBagDto bag)
    {
        var inventory = player.Inventory;
        if (bag.Energy != 0)
            inventory.AddEnergy(bag.Energy);
        inventory.AddGold(bag.Gold);
        inventory.AddCrystals(bag.Crystals);
        inventory.AddXp(bag.Xp);
        foreach (var keys in bag.Items?.OfType<ResourceItemDto>() ?? [])
            inventory.AddKeys(keys.ItemType, keys.Count);
        foreach (var avatar in bag.Avatars ?? [])
            inventory.Add(avatar);

        // The same bag may still be shown, or given again, so the player gets a new item.
        foreach (var item in bag.Items?.OfType<EquipmentItemDto>() ?? [])
            inventory.Add(new EquipmentItemDto
            {
                Id = ObjectId.New(),
                DescriptorId = item.DescriptorId,
                ItemType = item.ItemType,
                Level = Math.Max(item.Level, 1),
            });
    }

    /// <summary>Settles what loot rows give, for now or for later. It comes into the given bag, if there is one.</summary>
    public static LootBagDto Pack(this Player player, IEnumerable<LootDescriptor> rows, bool scaleGold, LootBagDto? bag = null)
    {
        bag ??= new LootBagDto();
        var items = bag.Items ??= [];
        var avatars = bag.Avatars ??= [];
        foreach (var loot in rows)
            switch (loot.Type)
            {
                case LootItemType.Energy:
                    bag.Energy += loot.Amount;
                    break;
                case LootItemType.Crystal:
                    bag.Crystals += loot.Amount;
                    break;
                case LootItemType.Xp:
                    bag.Xp += loot.Amount;
                    break;
                case LootItemType.Gold:
                    bag.Gold += scaleGold ? player.Settings.ApplyCurrencyCoefficientAndRoundUp(loot.Amount, player.CurrentChapter()) : loot.Amount;
                    break;
                case >= LootItemType.CommonKey and <= LootItemType.MythicKey:
                    items.Add(new ResourceItemDto { ItemType = ResourceItemType.CommonKey + (loot.Type - LootItemType.CommonKey), Count = loot.Amount });
                    break;
                case LootItemType.Avatar when loot.Avatar is not null:
                    avatars.Add(loot.Avatar.Type);
                    break;
                case LootItemType.SpecificItem or (>= LootItemType.Equipment and <= LootItemType.EquipmentPet):
                    for (var i = 0; i < Math.Max(loot.Amount, 1); i++)
                        if (ChooseItem(player.Settings, loot) is { } item)
                            items.Add(item.NewItem());
                    break;
            }

        return bag;
    }

    /// <summary>The item that the loot names, else any of its kind and rarity.</summary>
    static EquipmentDescriptor? ChooseItem(GameSettings settings, LootDescriptor loot)
    {
        if ((loot.Item?.Id ?? loot.ItemId) is { } named)
            return settings.FindEquipment(named);

        var kind = loot.IsSpecializedEquipment() ? (EquipmentItemType?)(loot.Type - LootItemType.EquipmentWeapon) : null;
        return RandomChoice.Choose([.. settings.AllEquipment().Where(row => row.Rarity == loot.Rarity && (kind is null || row.Type == kind))]);
    }
}
