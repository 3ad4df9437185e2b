using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Dtos;

namespace Game.Net;

/// <summary>What a bag contains, as the reward cells show it. Items of one kind and rarity share a row, which names the first of them.</summary>
public sealed class LootBagDtoToLootDescriptorConverter : Controller, IConverter<LootBagDto?, LootDescriptor[]>
{
    static readonly EquipmentItemTypeToEquipmentTypeConverter toEquipmentType = new();
    static readonly EquipmentItemTypeToLootItemTypeConverter toLootType = new();
    static readonly ResourceItemTypeToLootItemTypeConverter keyToLootType = new();
    static readonly EquipmentTypeToDescriptorTypeConverter toDescriptorType = new();

    [Inject] readonly GameSettings settings = null!;

    public LootDescriptor[] Convert(LootBagDto? bag)
    {
        if (bag is null)
            return [];

        List<LootDescriptor> loot =
        [
            new() { Type = LootItemType.Crystal, Amount = bag.Crystals },
            new() { Type = LootItemType.Gold, Amount = bag.Gold },
            new() { Type = LootItemType.Energy, Amount = bag.Energy },
            new() { Type = LootItemType.Xp, Amount = bag.Xp },
        ];
        loot.RemoveAll(row => row.Amount == 0);

        foreach (var item in bag.Items ?? [])
            if (item is EquipmentItemDto equipment)
                Add(equipment, loot);
            else if (item is ResourceItemDto resource)
                loot.Add(new() { Type = keyToLootType.Convert(resource.ItemType), Amount = resource.Count });
        return [.. loot];
    }

    /// <summary>An item that the settings don't know can't be shown.</summary>
    void Add(EquipmentItemDto item, List<LootDescriptor> loot)
    {
        var descriptorType = toDescriptorType.Convert(toEquipmentType.Convert(item.ItemType));
        if (settings.Items.Find(row => row.Id == item.DescriptorId && row.GetType() == descriptorType) is not EquipmentDescriptor descriptor)
            return;

        var type = toLootType.Convert(item.ItemType);
        if (loot.Find(row => row.Type == type && row.Rarity == descriptor.Rarity) is { } same)
            same.Amount++;
        else
            loot.Add(new LootDescriptor { Type = type, Rarity = descriptor.Rarity, Item = descriptor, Amount = 1 });
    }
}
