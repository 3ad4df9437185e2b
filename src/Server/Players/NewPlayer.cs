using Settings.Game.Entity;

namespace Server.Players;

/// <summary>
/// What a new account owns. The tutorial battles tell the server nothing, so everything that they show as won is here from the start; nothing is
/// worn, because a worn weapon would end the first lesson of the lobby before it begins.
/// </summary>
static class NewPlayer
{
    public static PlayerState Create(Realm realm, long number)
    {
        var constants = realm.Settings.Constants;
        int[] items = [constants.InitialEquipment1, constants.InitialEquipment2, constants.InitialEquipment3, constants.InitialEquipment4, constants.InitialEquipment5, constants.InitialEquipment6];
        var state = new PlayerState
        {
            AccountId = ObjectId.New(),
            AnalyticsId = number,
            Created = realm.Now,
            Character = new CharacterDto
            {
                Id = ObjectId.New(),
                Name = $"Archer{number}",
                Tag = Tag(number),
                Level = 1,
                FreeRenameAvailable = true,
                Metadata = new(),
                Campaign = new() { Missions = [], Rewards = [] },
                Inventory = new()
                {
                    Energy = constants.InitialEnergy,
                    Gold = constants.InitialGold,
                    Crystal = constants.InitialCrystal,
                    EnergyRegenTimestamp = realm.Now,
                    Items = [.. items.Select(id => realm.Settings.Items.OfType<EquipmentDescriptor>().FirstOrDefault(row => row.Id == id)).OfType<EquipmentDescriptor>().Select(row => row.NewItem())],
                },
                Talents = new() { Items = [] },
                Offers = new()
                {
                    DailyOffer = new(),
                    SpecialOffer = new() { SpecialOfferLots = [] },
                    TriggerOfferData = new() { Offers = [] },
                },
                TutorProgress = new(),
                Statistics = StatisticsDto.GetEmpty(),
                CalendarRewards = [],
                QuestsData = new() { Quests = [], NextQuestUpdateTimeUtc = realm.Now },
                OnlineTimeRewardsClaimedNumbers = [],
                Settings = new() { DisabledPushNotifications = [] },
                Avatar = new() { AvailableAvatars = [AvatarType.AvatarArcherDefault], CurrentAvatar = AvatarType.AvatarArcherDefault },
            },
        };
        if (constants.InitialCommonKeysCount > 0)
            state.Character.Inventory.Items.Add(new ResourceItemDto { ItemType = ResourceItemType.CommonKey, Count = constants.InitialCommonKeysCount });

        state.Character.Power = constants.InitialPower;
        state.BasePower = constants.InitialPower - new Player(realm, state).Belongings.RatePower();
        return state;
    }

    /// <summary>Seven letters and digits, different for each account and telling nothing about their order.</summary>
    static string Tag(long number)
    {
        const string alphabet = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";
        var mixed = (uint)number * 2654435761u;
        return string.Concat(Enumerable.Range(0, 7).Select(digit => alphabet[(int)(mixed >> (digit * 5)) & 31]));
    }
}
