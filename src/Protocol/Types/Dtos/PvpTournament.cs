/*
 * Describes a tournament between single players, built like the clan one but without an applicant.
 * The tournament carries the player's own league, status, points and rewards, and its nullable
 * grid carries the pairs of three stages. A pair's participants hold character ids, and their
 * names and levels are found in the grid's Profiles.
 */
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Shared.Types.Dtos;

public class PvpTournamentDto
{
    public ObjectId Id { get; set; }
    public int DescriptorId { get; set; }
    public DateTime BeginTime { get; set; }
    public LeagueType League { get; set; }
    public PvpMemberStatus Status { get; set; }
    public PvpGridDto? Grid { get; set; }
    public PvpTakenTournamentRewardDto? TournamentReward { get; set; }
    public List<PvpTakenMilestoneRewardDto> MilestoneRewards { get; set; }
    /// <summary>
    /// The player's own points by stage; a participant in the grid carries a separate figure for
    /// its pair.
    /// </summary>
    public Dictionary<PvpStage, long> StagePoints { get; set; }
}

public class PvpGridDto
{
    public LeagueType League { get; set; }
    public List<ProfileDto> Profiles { get; set; }
    public List<PvpPairDto> Stage1 { get; set; }
    public List<PvpPairDto> Stage2 { get; set; }
    public List<PvpPairDto> Stage3 { get; set; }
    /// <summary>
    /// May lack an id, so test for the key before reading a place.
    /// </summary>
    public Dictionary<ObjectId, PvpPlace> Places { get; set; }
}

public class PvpPairDto
{
    public List<PvpParticipantDto> Participants { get; set; }
    public ObjectId WinnerId { get; set; }
}

public class PvpParticipantDto
{
    public ObjectId CharacterId { get; set; }
    public long Points { get; set; }
    public DateTime Timestamp { get; set; }
}

/// <summary>
/// Needs no members, since the base supplies Stage and Milestone in the Pvp enum types.
/// </summary>
public class PvpTakenMilestoneRewardDto : TakenMilestoneRewardDto<PvpStage, PvpMilestone>;

public class PvpTakenTournamentRewardDto : TakenRewardDto;

public class PvpResultDto
{
    public LeagueType League { get; set; }
    public PvpPlace Place { get; set; }
    public int Count { get; set; }
}

public class PvpAnalyticsEventDto
{
    public DateTime CreatedOn { get; set; }
    public ObjectId TournamentId { get; set; }
    public ObjectId CharacterId { get; set; }
    public LeagueType League { get; set; }
    public PvpStage Stage { get; set; }
    public CompetitionTaskType Task { get; set; }
    public long Points { get; set; }
    public long TotalEarnedPoints { get; set; }
    public long CurrentStageEarnedPoints { get; set; }
}
