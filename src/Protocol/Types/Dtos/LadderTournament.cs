/*
 * Describes a ladder tournament, in which players are ranked by points in a single table and not
 * matched in pairs. The tournament holds the player's own status and rewards, and its grid, which
 * may be null, holds the standings. The grid splits them into profiles, points and places, so a
 * row is put together by id and not by position in a list.
 */
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Shared.Types.Dtos;

public class LadderTournamentDto
{
    public ObjectId Id { get; set; }
    public int DescriptorId { get; set; }
    public DateTime BeginTime { get; set; }
    public LeagueType League { get; set; }
    public LadderMemberStatus Status { get; set; }
    public LadderGridDto? Grid { get; set; }
    public LadderTakenTournamentRewardDto? TournamentReward { get; set; }
    public List<LadderTakenMilestoneRewardDto> MilestoneRewards { get; set; }
}

public class LadderGridDto
{
    public LeagueType League { get; set; }
    public List<ProfileDto> Profiles { get; set; }
    public Dictionary<ObjectId, long> Points { get; set; }
    /// <summary>
    /// A plain number, so it can name any position, unlike the enum of places in the paired
    /// tournaments.
    /// </summary>
    public Dictionary<ObjectId, int> Places { get; set; }
}

public class LadderTakenMilestoneRewardDto : TakenMilestoneRewardDto<LadderStage, LadderMilestone>;

public class LadderTakenTournamentRewardDto : TakenRewardDto;

public class LadderResultDto
{
    public LeagueType League { get; set; }
    public int Place { get; set; }
    public int Count { get; set; }
}

public class LadderAnalyticsEventDto
{
    public DateTime CreatedOn { get; set; }
    public ObjectId TournamentId { get; set; }
    public ObjectId CharacterId { get; set; }
    public LeagueType League { get; set; }
    public LadderStage Stage { get; set; }
    public CompetitionTaskType Task { get; set; }
    public long Points { get; set; }
    public long TotalEarnedPoints { get; set; }
    public long CurrentStageEarnedPoints { get; set; }
}
