/*
 * Builds the public view of a character, which the ladder and pvp grids also use for their
 * players. Equipment and talents are reduced to descriptor ids and levels, so names and base
 * values have to come from the settings.
 */
using Shared.Types.Enums;

namespace Shared.Types.Dtos.Profile;

/// <summary>A character as other players see it.</summary>
public class ProfileDto
{
    public ObjectId CharacterId { get; set; }
    public string Name { get; set; }
    public int Level { get; set; }
    public int Xp { get; set; }
    public int Power { get; set; }
    public int Gold { get; set; }
    public int Crystal { get; set; }
    public int CampaignChapter { get; set; }
    public int CampaignMission { get; set; }
    public int CampaignLevel { get; set; }
    public bool OnlineStatus { get; set; }
    public DateTime LastActivity { get; set; }
    public List<ProfileEquipmentDto> Equipments { get; set; }
    public List<ProfileTalentDto> Talents { get; set; }
    public StatisticsDto Statistics { get; set; }
    public ProfileClanDto? Clan { get; set; }
    public AvatarDto? Avatar { get; set; }

    /// <summary>
    /// Fills the lists and the statistics so that a reader can walk them without null checks.
    /// Numbers not set here stay 0, so the campaign reads chapter 0, mission 0, and not the 1 and 1
    /// of a new player. Clan and Avatar stay null.
    /// </summary>
    public static ProfileDto CreateEmpty(ObjectId characterId) => new()
    {
        CharacterId = characterId,
        Name = "player",
        Level = 1,
        LastActivity = DateTime.UtcNow,
        Equipments = [],
        Talents = [],
        Statistics = StatisticsDto.GetEmpty(),
    };
}

public class ProfileEquipmentDto
{
    public int DescriptorId { get; set; }
    public int Level { get; set; }
    public SlotType Slot { get; set; }
}

public class ProfileTalentDto
{
    public int DescriptorId { get; set; }
    public int Level { get; set; }
}

public class ProfileClanDto
{
    public ObjectId ClanId { get; set; }
    public string Name { get; set; }
    public BadgeDto Badge { get; set; }
    public ClanMemberType MemberType { get; set; }
    public int Power { get; set; }
}
