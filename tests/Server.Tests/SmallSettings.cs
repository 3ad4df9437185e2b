using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace Server.Tests;

/// <summary>A settings document just large enough for a player's first day.</summary>
static class SmallSettings
{
    public const int CommonBow = 1010, UncommonBow = 1011, LightArmour = 2010, Totem = 3010, Pet = 4010;
    public const int GoldPack = 1, CommonChest = 2, TutorChest = 3, AdvertEnergy = 4, LevelOffer = 5, ChapterOffer = 6, GoldForAdvert = 7, AvatarOffer = 8;
    const int Gold100 = 1, Crystals5 = 2, RandomBow = 3, OneBow = 4, UncommonKey = 5, Energy5 = 6, GoldAndKey = 7, NewAvatar = 8;

    public static GameSettings Create() => new()
    {
        Version = new Version(1, 0, 7),
        Constants = new ConstantsDescriptor
        {
            InitialEnergy = 30,
            EnergyMax = 30,
            EnergyForBattle = 5,
            EnergyRegenPeriod = TimeSpan.FromMinutes(8),
            InitialGold = 600,
            InitialCrystal = 50,
            InitialPower = 50,
            InitialCommonKeysCount = 3,
            InitialEquipment1 = CommonBow,
            InitialEquipment2 = LightArmour,
            InitialEquipment3 = Totem,
            InitialEquipment4 = Totem,
            InitialEquipment5 = Pet,
            InitialEquipment6 = Pet,
            RequiredNumberOfItemsToFuse = 3,
            MaxFuseRarity = EquipmentItemRarity.Epic,
            FuseCompensationCoefficient = 1,
            ResolveItemCompensationCoefficient = 0.8,
            GoldRoundUpToNFirstDigits = 2,
            FirstTalentToUpgradeId = 2,
            TalentWeightDecrease = 0.1,
            PlayerNameLengthMin = 3,
            PlayerNameLengthMax = 16,
            PlayerRenameCrystalCost = 50,
            QuestsNewDayOffset = TimeSpan.FromHours(3),
            OnlineRewardNewDayOffset = TimeSpan.FromHours(3),
            ReturnRewardBundleId = GoldAndKey,
            RestrictAdRevivalCampaignLevel = 9,
            RestrictAdRevivalDungeonLevel = 12,
            InitialSpecialOfferDescriptorId = 2,
            SkippedSpecialOfferContentCoefficient = 1,
        },
        Items =
        [
            new WeaponDescriptor { Id = CommonBow, ClientId = 10, SubType = WeaponType.Bow, MaxLevel = 3, BasePower = 10, PowerCoefficient = 0.1 },
            new WeaponDescriptor { Id = UncommonBow, ClientId = 11, SubType = WeaponType.Bow, Rarity = EquipmentItemRarity.Uncommon, MaxLevel = 3, BasePower = 20 },
            new ArmorDescriptor { Id = LightArmour, ClientId = 10, Type = EquipmentItemType.Armor, SubType = ArmorType.Light, MaxLevel = 3, BasePower = 10 },
            new TotemDescriptor { Id = Totem, ClientId = 10, Type = EquipmentItemType.Totem, SubType = TotemType.Owl, MaxLevel = 3, BasePower = 10 },
            new PetDescriptor { Id = Pet, ClientId = 10, Type = EquipmentItemType.Pet, SubType = PetType.Fire, MaxLevel = 3, BasePower = 10 },
        ],
        Upgrades = [new() { Level = 1, GoldCost = 40 }, new() { Level = 2, GoldCost = 60 }],
        Talents = [new() { Id = 1, MaxLevel = 20, BasePower = 5 }, new() { Id = 2, MaxLevel = 20, BasePower = 5 }],
        TalentLevelupInfo = [new() { Level = 1, Price = 80, Gate = 1 }, new() { Level = 2, Price = 110, Gate = 2 }, new() { Level = 3, Price = 100_000, Gate = 2 }],
        CurrencyCoefficients = [new() { Chapter = 1, GoldCoefficient = 1, CommonEquipmentGoldCost = 20 }, new() { Chapter = 2, GoldCoefficient = 1.4, CommonEquipmentGoldCost = 35 }],
        Levelups =
        [
            new() { Level = 1 }, new() { Level = 2, CumulativeXp = 38, BundleGroup = Crystals5, AdBundleGroup = GoldAndKey },
            new() { Level = 3, CumulativeXp = 92, BundleGroup = Crystals5, AdBundleGroup = GoldAndKey }, new() { Level = 4, CumulativeXp = 1_000_000 },
        ],
        Bundles =
        [
            new() { Group = Gold100, LootTier = 1 }, new() { Group = Crystals5, LootTier = 2 }, new() { Group = RandomBow, LootTier = 3 }, new() { Group = OneBow, LootTier = 4 },
            new() { Group = UncommonKey, LootTier = 5 }, new() { Group = Energy5, LootTier = 6 }, new() { Group = GoldAndKey, LootTier = 1 }, new() { Group = GoldAndKey, LootTier = 5 },
            new() { Group = NewAvatar, LootTier = 7 },
        ],
        Loots =
        [
            new() { Tier = 1, Type = LootItemType.Gold, Amount = 100 }, new() { Tier = 2, Type = LootItemType.Crystal, Amount = 5 },
            new() { Tier = 3, Type = LootItemType.EquipmentWeapon, Amount = 1, Weight = 1 }, new() { Tier = 3, Type = LootItemType.Equipment, Amount = 1, Weight = 1 },
            new() { Tier = 4, Type = LootItemType.SpecificItem, Amount = 1, Item = new WeaponDescriptor { Id = CommonBow } },
            new() { Tier = 5, Type = LootItemType.UncommonKey, Amount = 1 }, new() { Tier = 6, Type = LootItemType.Energy, Amount = 5 },
            new() { Tier = 7, Type = LootItemType.Avatar, Amount = 1, Avatar = new AvatarDescriptor { Type = AvatarType.AvatarWolf1 } },
        ],
        CampaignMissions =
        [
            new() { Chapter = 1, Mission = 1, NumberOfLevels = 5 }, new() { Chapter = 1, Mission = 2, NumberOfLevels = 6, OpensAfterChapter = 1, OpensAfterMission = 1 },
            new() { Chapter = 2, Mission = 1, NumberOfLevels = 6, OpensAfterChapter = 1, OpensAfterMission = 2 },
        ],
        CampaignRewards = [new() { Chapter = 1, Mission = 1, Level = 5, BundleGroup = Gold100 }, new() { Chapter = 1, Mission = 2, Level = 6, BundleGroup = Gold100 }],
        Revivals = [new() { Number = 1, CrystalCost = 15, AvailableForAd = true }, new() { Number = 2, CrystalCost = 30 }],
        Offers =
        [
            new MarketOfferDescriptor { Id = GoldPack, BundleGroup = Gold100, Cost = 10 },
            new ChestOfferDescriptor { Id = CommonChest, BundleGroup = RandomBow, CrystalCost = 20 },
            new ChestOfferDescriptor { Id = TutorChest, BundleGroup = OneBow, Type = ChestType.Tutor },
            new EnergyOfferDescriptor { Id = AdvertEnergy, BundleGroup = Energy5, Type = PaymentType.Ad },
            new TriggerOfferDescriptor { Id = LevelOffer, BundleGroup = Gold100, Type = TriggerType.LevelUp, UserLevel = 3, Duration = TimeSpan.FromHours(8) },
            new TriggerOfferDescriptor { Id = ChapterOffer, BundleGroup = Gold100, Type = TriggerType.ChapterComplete, Chapter = 1, Duration = TimeSpan.FromHours(8) },
            new MarketOfferDescriptor { Id = GoldForAdvert, BundleGroup = Gold100, PaymentType = PaymentType.Ad },
            new MarketOfferDescriptor { Id = AvatarOffer, BundleGroup = NewAvatar, Cost = 20 },
        ],
        Ads =
        [
            new() { AdAction = AdAction.GetEnergy, DailyUsageLimit = 2, RefreshPeriod = TimeSpan.FromMinutes(10), OfferDescriptor = AdvertEnergy },
            new() { AdAction = AdAction.OpenChest, DailyUsageLimit = 1, OfferDescriptor = CommonChest }, new() { AdAction = AdAction.GetGold, DailyUsageLimit = 5, OfferDescriptor = GoldForAdvert },
            new() { AdAction = AdAction.LevelUpChest, DailyUsageLimit = 3 }, new() { AdAction = AdAction.Resurrect, DailyUsageLimit = 3 }, new() { AdAction = AdAction.ReRollTalent, DailyUsageLimit = 3 },
        ],
        SpecialOffers = [new() { Id = 1, OfferDuration = TimeSpan.FromDays(2), LotKeyList = [1] }, new() { Id = 2, OfferDuration = TimeSpan.FromDays(2), LotKeyList = [1] }],
        SpecialOfferLots = [new() { Id = 9, LotKey = 1, Crystals = 100, FullnessCoefficient = 1 }],
        SpecialOfferProgressExpectations = [new() { Chapter = 1, GoldImportancePercent = 50, EquipmentImportancePercent = 50 }],
        Quests = [new() { Id = 1, Type = QuestType.Daily, RequiredCompletedTasks = 2, Reward = UncommonKey, TaskIdList = [11, 12] }, new() { Id = 2, Type = QuestType.Weekly, Reward = UncommonKey, TaskIdList = [13] }],
        Tasks =
        [
            new() { Id = 1, TaskId = 11, Type = TaskType.FinishedBattles, Count = 2, Reward = Gold100 }, new() { Id = 2, TaskId = 12, Type = TaskType.KilledWithBow, Count = 30, Reward = Crystals5 },
            new() { Id = 3, TaskId = 13, Type = TaskType.CompletedDailyQuests, Count = 5, Reward = Gold100 },
        ],
        RewardsCalendars = [new() { Id = 1, Group = 1 }],
        RewardsCalendarDays = [new() { Group = 1, Day = 2, Reward = OneBow }, new() { Group = 1, Day = 1, Reward = Gold100 }],
        OnlineTimeRewards = [new() { Number = 1, Reward = Gold100 }, new() { Number = 2, Reward = Gold100, TimeThresholdMin = 2000 }],
        Avatars = [new() { Type = AvatarType.AvatarArcherDefault, IsFree = true }, new() { Type = AvatarType.AvatarArcher1, IsFree = true }, new() { Type = AvatarType.AvatarWolf1 }],
        AbTestGroupKeys = [new() { Key = "main", IsDefaultGroup = true }, new() { Key = "other" }],
    };
}
