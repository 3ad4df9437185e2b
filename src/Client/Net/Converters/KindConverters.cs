using System.ComponentModel;
using Kalvo.Engine.Descriptions;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace Game.Net;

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
        source is >= ResourceItemType.CommonKey and <= ResourceItemType.MythicKey
            ? LootItemType.CommonKey + (source - ResourceItemType.CommonKey)
            : LootItemType.SpecificItem;
}
