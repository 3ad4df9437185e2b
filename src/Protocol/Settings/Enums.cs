namespace Settings.Game.Enums;

/// <summary>What a loot row gives.</summary>
public enum LootItemType
{
    Energy = 0,
    Gold = 1,
    Crystal = 2,
    Equipment = 3,
    EquipmentWeapon = 4,
    EquipmentArmor = 5,
    EquipmentTotem = 6,
    EquipmentPet = 7,
    Material = 8,
    MaterialWeapon = 9,
    MaterialArmor = 10,
    MaterialTotem = 11,
    MaterialPet = 12,
    Revival = 13,
    CommonKey = 14,
    UncommonKey = 15,
    RareKey = 16,
    EpicKey = 17,
    LegendaryKey = 18,
    MythicKey = 19,
    SpecificItem = 20,
    Xp = 21,
    Avatar = 22,
}

public enum OnlineTimeRewardTestGroup
{
    A = 0, B = 1, C = 2, D = 3, E = 4, F = 5,
}
