namespace Shared.Types.Enums;

/// <summary>What a watched advert pays for.</summary>
public enum AdAction
{
    GetEnergy = 0,
    Resurrect = 1,
    SpinWheel = 2,
    OpenChest = 3,
    ReRollPassiveAbility = 4,
    GetCrystals = 5,
    GetGold = 6,
    IncreaseWheelGold = 7,
    UpgradeEquipmentItem = 8,
    OnlineReward = 9,
    ReRollTalent = 10,
    BoostNextFight = 11,
    LevelUpChest = 12,
}

public enum ChestType
{
    Common = 0,
    Uncommon = 1,
    Rare = 2,
    Epic = 3,
    Legendary = 4,
    Mythic = 5,
    Tutor = 100,
}

public enum CurrencyType
{
    Gold = 0, Crystals = 1,
}

public enum PaymentType
{
    Crystals = 0, Ad = 1, Gold = 2,
}

/// <summary>The names tell the price, the numbers only the order.</summary>
public enum PriceTier
{
    Price1 = 0,
    Price2 = 1,
    Price3 = 2,
    Price5 = 3,
    Price10 = 4,
    Price15 = 5,
    Price20 = 6,
    Price30 = 7,
    Price45 = 8,
    Price50 = 9,
    Price60 = 10,
    Price100 = 11,
}

/// <summary>What opens a trigger offer.</summary>
public enum TriggerType
{
    ChapterComplete = 0, LevelUp = 1,
}
