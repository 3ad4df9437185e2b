using Shared.Types.Enums;

namespace Shared.Types.Dtos;

/// <summary>The whole state of the player's own character.</summary>
public class CharacterDto
{
    public ObjectId Id { get; set; }
    public string Tag { get; set; }
    public string Name { get; set; }
    public int Xp { get; set; }
    public int Level { get; set; }
    public int Power { get; set; }
    public bool FreeRenameAvailable { get; set; }
    public bool Banned { get; set; }
    public DateTime BanExpireAt { get; set; }
    public MetadataDto Metadata { get; set; }
    public CampaignDto Campaign { get; set; }
    public InventoryDto Inventory { get; set; }
    public TalentsDto Talents { get; set; }
    public OffersDataDto Offers { get; set; }
    public TutorProgressDto TutorProgress { get; set; }
    public StatisticsDto Statistics { get; set; }
    public List<CalendarRewardDataDto> CalendarRewards { get; set; }
    public QuestsDataDto QuestsData { get; set; }
    public List<int> OnlineTimeRewardsClaimedNumbers { get; set; }
    public SettingsDto Settings { get; set; }
    public AvatarDto Avatar { get; set; }
    public bool ReturnRewardAvailable { get; set; }
}

/// <summary>What the player has spent in the store.</summary>
public class MetadataDto
{
    public double InappGross { get; set; }
    public int InappPurchases { get; set; }
}

public class CampaignDto
{
    /// <summary>An empty list is a new player, at chapter 1, mission 1.</summary>
    public List<CampaignMissionDto> Missions { get; set; }

    /// <summary>Earned and not claimed yet.</summary>
    public List<CampaignRewardDto> Rewards { get; set; }
}

public class CampaignMissionDto
{
    public int Chapter { get; set; }
    public int Mission { get; set; }

    /// <summary>How many levels were passed; the mission is done when it equals their number.</summary>
    public int Level { get; set; }
}

public class CampaignRewardDto
{
    public int Chapter { get; set; }
    public int Mission { get; set; }
    public int Level { get; set; }
}

public class TutorProgressDto
{
    public bool IsFinished { get; set; }
    public int CurrentStage { get; set; }
}

public class SettingsDto
{
    public List<PushNotificationSettingType>? DisabledPushNotifications { get; set; }
}

public class AvatarDto
{
    public List<AvatarType> AvailableAvatars { get; set; }
    public AvatarType CurrentAvatar { get; set; }
    public string? FacebookId { get; set; }
}

public class TalentsDto
{
    public int SumTalentLevel { get; set; }
    public List<TalentDto> Items { get; set; }

    /// <summary>The talent of a roll that is paid for and waits for its confirmation.</summary>
    public int? RolledId { get; set; }
}

public class TalentDto
{
    public int DescriptorId { get; set; }
    public int Level { get; set; }
}

public class AnalyticsDeltaDto
{
    public List<AnalyticsEvent>? Events { get; set; }
}
