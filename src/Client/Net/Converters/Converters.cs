using System.ComponentModel;
using Kalvo.Engine.Descriptions;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Net;

/// <summary>Turns what the server says into what the client works with, or back.</summary>
public interface IConverter<in TSource, out TResult>
{
    TResult Convert(TSource source);
}

/// <inheritdoc cref="IConverter{TSource, TResult}"/>
public interface IConverter<in TFirst, in TSecond, out TResult>
{
    TResult Convert(TFirst first, TSecond second);
}

/// <summary>The settings' class for a kind of equipment.</summary>
public sealed class EquipmentTypeToDescriptorTypeConverter : IConverter<EquipmentType, Type>
{
    public Type Convert(EquipmentType sourceValue) => sourceValue switch
    {
        EquipmentType.Weapon => typeof(WeaponDescriptor),
        EquipmentType.Armor => typeof(ArmorDescriptor),
        EquipmentType.Totem => typeof(TotemDescriptor),
        EquipmentType.Pet => typeof(PetDescriptor),
        EquipmentType.Undefined => throw new InvalidEnumArgumentException("could not convert EquipmentType.Undefined to DescriptorType"),
        _ => throw new ArgumentOutOfRangeException(nameof(sourceValue)),
    };
}

public sealed class EquipmentItemTypeToEquipmentTypeConverter : IConverter<EquipmentItemType, EquipmentType>
{
    public EquipmentType Convert(EquipmentItemType source) =>
        source is >= EquipmentItemType.Weapon and <= EquipmentItemType.Pet ? (EquipmentType)(source + 1) : EquipmentType.Undefined;
}

public sealed class EquipmentItemTypeToLootItemTypeConverter : IConverter<EquipmentItemType, LootItemType>
{
    public LootItemType Convert(EquipmentItemType source) =>
        source is >= EquipmentItemType.Weapon and <= EquipmentItemType.Pet ? LootItemType.EquipmentWeapon + (int)source : LootItemType.SpecificItem;
}

public sealed class ResourceItemTypeToLootItemTypeConverter : IConverter<ResourceItemType, LootItemType>
{
    public LootItemType Convert(ResourceItemType source) =>
        source is >= ResourceItemType.CommonKey and <= ResourceItemType.MythicKey ? LootItemType.CommonKey + (source - ResourceItemType.CommonKey) : LootItemType.SpecificItem;
}

public sealed class RarityKindToEquipmentItemRarityConverter : IConverter<RarityKind, EquipmentItemRarity>
{
    public EquipmentItemRarity Convert(RarityKind source) =>
        source is > RarityKind.Common and <= RarityKind.Mythic ? (EquipmentItemRarity)source : EquipmentItemRarity.Common;
}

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
        if (bag is null) return [];

        var loot = new List<LootDescriptor>();
        foreach (var (type, amount) in new[] { (LootItemType.Crystal, bag.Crystals), (LootItemType.Gold, bag.Gold), (LootItemType.Energy, bag.Energy), (LootItemType.Xp, bag.Xp) })
            if (amount != 0)
                loot.Add(new LootDescriptor { Type = type, Amount = amount });

        foreach (var item in bag.Items ?? [])
            if (item is EquipmentItemDto equipment) Add(equipment, loot);
            else if (item is ResourceItemDto resource) loot.Add(new LootDescriptor { Type = keyToLootType.Convert(resource.ItemType), Amount = resource.Count });
        return [.. loot];
    }

    /// <summary>An item that the settings don't know can't be shown.</summary>
    void Add(EquipmentItemDto item, List<LootDescriptor> loot)
    {
        var descriptorType = toDescriptorType.Convert(toEquipmentType.Convert(item.ItemType));
        if (settings.Items.Find(row => row.Id == item.DescriptorId && row.GetType() == descriptorType) is not EquipmentDescriptor descriptor) return;

        var type = toLootType.Convert(item.ItemType);
        if (loot.Find(row => row.Type == type && row.Rarity == descriptor.Rarity) is { } same) same.Amount++;
        else loot.Add(new LootDescriptor { Type = type, Rarity = descriptor.Rarity, Item = descriptor, Amount = 1 });
    }
}
