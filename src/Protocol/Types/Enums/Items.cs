namespace Shared.Types.Enums;

public enum EquipmentItemType
{
    Weapon = 0, Armor = 1, Totem = 2, Pet = 3,
}

public enum EquipmentItemRarity
{
    Common = 0, Uncommon = 1, Rare = 2, Epic = 3, Legendary = 4, Mythic = 5,
}

/// <summary>Where an item is worn.</summary>
public enum SlotType
{
    None = 0,
    Weapon = 1,
    Armor = 2,
    LeftTotem = 3,
    RightTotem = 4,
    LeftPet = 5,
    RightPet = 6,
}

/// <summary>The key kinds 5 to 10 open the chests 0 to 5.</summary>
public enum ResourceItemType
{
    Weapon = 0,
    Armor = 1,
    Totem = 2,
    Pet = 3,
    Revival = 4,
    CommonKey = 5,
    UncommonKey = 6,
    RareKey = 7,
    EpicKey = 8,
    LegendaryKey = 9,
    MythicKey = 10,
}

public enum WeaponType
{
    Undefined = 0, Bow = 1, Boomerang = 2, Knife = 3, Axe = 4,
}

public enum ArmorType
{
    Undefined = 0, Light = 1, Magic = 2, Heavy = 3, Flee = 4,
}

public enum TotemType
{
    Undefined = 0, Dragon = 1, Bull = 2, Owl = 3, Link = 4,
}

public enum PetType
{
    Undefined = 0, Fire = 1, Water = 2, Energy = 3, Earth = 4,
}
