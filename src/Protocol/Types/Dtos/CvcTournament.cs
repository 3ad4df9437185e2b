/*
 * Describes a clan tournament for the player: its league and status, the clan's standing as an
 * applicant, the grid of pairs and the rewards. Applicant, Grid and TournamentReward may be null,
 * so a reader checks them first. Within the grid, participants name their clan by id, while Clans
 * holds the clan details.
 */
using Shared.Types.Enums;

namespace Shared.Types.Dtos;

public class CvcTournamentDto
{
    public ObjectId Id { get; set; }

    /// <summary>The <c>CvcKey</c> of its descriptor in the settings.</summary>
    public int DescriptorId { get; set; }

    public DateTime BeginTime { get; set; }
    public LeagueType League { get; set; }
    public CvcMemberStatus Status { get; set; }
    public CvcApplicantDto? Applicant { get; set; }
    public CvcGridDto? Grid { get; set; }
    public CvcTakenTournamentRewardDto? TournamentReward { get; set; }
    public List<CvcTakenMilestoneRewardDto> MilestoneRewards { get; set; }
    /// <summary>
    /// A dictionary by stage, so indexing a stage that has no entry throws; look it up with
    /// TryGetValue.
    /// </summary>
    public Dictionary<CvcStage, long> StagePoints { get; set; }
}

public class CvcApplicantDto
{
    public LeagueType League { get; set; }
    public long QualificationPoints { get; set; }
    public int QualifiedMembers { get; set; }
}

public class CvcGridDto
{
    public LeagueType League { get; set; }
    public List<ClanInfoDto> Clans { get; set; }
    public List<CvcPairDto> Stage1 { get; set; }
    public List<CvcPairDto> Stage2 { get; set; }
    public List<CvcPairDto> Stage3 { get; set; }
    public Dictionary<ObjectId, CvcPlace> Places { get; set; }
}

public class CvcPairDto
{
    public List<CvcParticipantDto> Participants { get; set; }
    /// <summary>
    /// Not declared nullable, so the type itself gives no sign of a pair that is still undecided.
    /// </summary>
    public ObjectId WinnerId { get; set; }
}

public class CvcParticipantDto
{
    public ObjectId ClanId { get; set; }
    public long Points { get; set; }
    public DateTime Timestamp { get; set; }
}

public class CvcPointsDto
{
    public ObjectId CharacterId { get; set; }
    public Dictionary<CvcStage, long> StagePoints { get; set; }
}

public class CvcResultDto
{
    public LeagueType League { get; set; }
    public CvcPlace Place { get; set; }
    public int Count { get; set; }
}

/// <summary>
/// Binds the generic base to the Cvc enums, which gives it a typed Stage and Milestone next to the
/// inherited Available and Taken.
/// </summary>
public class CvcTakenMilestoneRewardDto : TakenMilestoneRewardDto<CvcStage, CvcMilestone>;

/// <summary>
/// Has no stage or milestone, because it stands for the reward of the tournament as a whole.
/// </summary>
public class CvcTakenTournamentRewardDto : TakenRewardDto;

public class CvcAnalyticsEventDto
{
    public DateTime CreatedOn { get; set; }
    public ObjectId TournamentId { get; set; }

    /// <summary>The clan's <see cref="ClanInfoDto.AnalyticsId"/>, not its object id.</summary>
    public long ClanId { get; set; }

    public LeagueType League { get; set; }
    public CvcStage Stage { get; set; }
    public CompetitionTaskType Task { get; set; }
    public long Points { get; set; }
    public long TotalClanPoints { get; set; }
    public long TotalEarnedPoints { get; set; }
    public long CurrentStageClanPoints { get; set; }
    public long CurrentStageEarnedPoints { get; set; }
}
