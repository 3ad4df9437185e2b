using Settings.Game.Entity.Base;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace Settings.Game.Entity;

/// <summary>A reward is a bundle group: all rows with that group, each of which gives something of one loot tier.</summary>
public class BundleDescriptor : GameSettingsEntity
{
    public int Group { get; set; }
    public int LootTier { get; set; }
}

/// <summary>One thing that a loot tier can give.</summary>
public class LootDescriptor : GameSettingsEntity
{
    public int Tier { get; set; }
    public LootItemType Type { get; set; }
    public EquipmentItemRarity Rarity { get; set; }
    public AvatarDescriptor? Avatar { get; set; }
    public ItemDescriptor? Item { get; set; }
    public int? AvatarId { get; set; }
    public int? ItemId { get; set; }
    public int Amount { get; set; }

    /// <summary>Share of the row within its tier.</summary>
    public int Weight { get; set; }

    public bool IsEquipment() => Type is >= LootItemType.Equipment and <= LootItemType.EquipmentPet;
    public bool IsSpecializedEquipment() => Type is >= LootItemType.EquipmentWeapon and <= LootItemType.EquipmentPet;
}

public class LevelupDescriptor : GameSettingsEntity
{
    public int Level { get; set; }

    /// <summary>All experience that the account needs to reach this level.</summary>
    public int CumulativeXp { get; set; }

    public int BundleGroup { get; set; }

    /// <summary>The reward for watching an advert on top.</summary>
    public int AdBundleGroup { get; set; }
}

public class RevivalDescriptor : GameSettingsEntity
{
    public int Number { get; set; }
    public int CrystalCost { get; set; }
    public bool AvailableForAd { get; set; }
}

public class AvatarDescriptor : GameSettingsEntity
{
    public AvatarType Type { get; set; }
    public bool IsFree { get; set; }

    /// <summary>Avatars are listed by it, the largest first.</summary>
    public int Weight { get; set; }
}
