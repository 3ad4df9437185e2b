using Settings.Game;
using Settings.Game.Entity;

namespace Server.Players;

/// <summary>
/// What a new account owns. The tutorial battles tell the server nothing, so everything that they show as won is here from the start; nothing is
/// worn, because a worn weapon would end the first lesson of the lobby before it begins.
/// </summary>
static class NewPlayer
{
    /// <summary>The zero date, in UTC like every other.</summary>
    public static readonly DateTime Never = new(0, DateTimeKind.Utc);

    public static PlayerState Create(GameSettings settings, long number, DateTime now)
    {
        var constants = settings.Constants;
        var character = new CharacterDto
        {
            Id = ObjectId.New(),
            Name = $"Archer{number}",
            Tag = Tag(number),
            Level = 1,
            Power = constants.InitialPower,
            FreeRenameAvailable = true,
            BanExpireAt = Never,
            Metadata = new(),
            Campaign = new() { Missions = [], Rewards = [] },
            Inventory = new()
            {
                Energy = constants.InitialEnergy,
                Gold = constants.InitialGold,
                Crystal = constants.InitialCrystal,
                EnergyRegenTimestamp = now,
                Items = [.. FirstItems(settings)],
            },
            Talents = new() { Items = [] },
            Offers = new() { DailyOffer = new() { LastClaim = Never }, SpecialOffer = SpecialOffers.None(), TriggerOfferData = new() { Offers = [] } },
            TutorProgress = new(),
            Statistics = StatisticsDto.GetEmpty(),
            CalendarRewards = [],
            QuestsData = new() { Quests = [] },
            OnlineTimeRewardsClaimedNumbers = [],
            Settings = new() { DisabledPushNotifications = [] },
            Avatar = new() { AvailableAvatars = [AvatarType.AvatarArcherDefault], CurrentAvatar = AvatarType.AvatarArcherDefault },
        };

        return new PlayerState
        {
            AccountId = ObjectId.New(),
            AnalyticsId = number,
            Created = now,
            LastActivity = now,
            Character = character,
            BasePower = constants.InitialPower - Power.Rate(settings, character),
        };
    }

    static IEnumerable<InventoryItemDto> FirstItems(GameSettings settings)
    {
        var constants = settings.Constants;
        int[] ids =
        [
            constants.InitialEquipment1, constants.InitialEquipment2, constants.InitialEquipment3,
            constants.InitialEquipment4, constants.InitialEquipment5, constants.InitialEquipment6,
        ];
        foreach (var descriptor in ids.Select(settings.FindEquipment).OfType<EquipmentDescriptor>())
            yield return descriptor.NewItem();

        if (constants.InitialCommonKeysCount > 0)
            yield return new ResourceItemDto { ItemType = ResourceItemType.CommonKey, Count = constants.InitialCommonKeysCount };
    }

    /// <summary>Seven letters and digits. Multiplying by an odd number stirs the 32 bits, and gives no two accounts the same.</summary>
    public static string Tag(long number)
    {
        const string alphabet = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";
        var mixed = (uint)number * 2654435761u;
        return string.Concat(Enumerable.Range(0, 7).Select(digit => alphabet[(int)(mixed >> (digit * 5)) & 31]));
    }
}
