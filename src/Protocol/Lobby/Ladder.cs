/*
 * Carries the calls of the ladder tournaments. A client lists the active ones, then uses a
 * tournament's id to read points, to see which rewards were taken and to claim new ones. Rewards
 * come in two kinds, for milestones within a stage and for the tournament as a whole, each with a
 * status call and a claim call. Only the claims return an inventory delta.
 */
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Shared.Protocol.Lobby;

[HttpCall(HttpService.Lobby, "/ladder/tournaments")]
public class LadderActiveTournamentsRequest : IRequest<LadderActiveTournamentsResponse>;

public class LadderActiveTournamentsResponse
{
    public List<LadderTournamentDto> Tournaments { get; set; }
}

[HttpCall(HttpService.Lobby, "/ladder/points")]
public class LadderEarnedPointsRequest : IRequest<LadderEarnedPointsResponse>
{
    /// <summary>An empty id is the caller.</summary>
    public ObjectId CharacterId { get; set; }

    public ObjectId TournamentId { get; set; }
}

public class LadderEarnedPointsResponse
{
    public ProfileDto Profile { get; set; }
    /// <summary>
    /// Points are kept apart for each stage. Indexing a stage that has no entry throws, so look it
    /// up with TryGetValue.
    /// </summary>
    public Dictionary<LadderStage, long> StagePoints { get; set; }
}

[HttpCall(HttpService.Lobby, "/ladder/reward/milestone/status")]
public class LadderMilestoneRewardStatusRequest : IRequest<LadderMilestoneRewardStatusResponse>
{
    public ObjectId TournamentId { get; set; }
}

public class LadderMilestoneRewardStatusResponse
{
    /// <summary>
    /// Lists rewards already taken, so an empty list means that none was taken, not that none can
    /// be had.
    /// </summary>
    public List<LadderTakenMilestoneRewardDto> Rewards { get; set; }
}

[HttpCall(HttpService.Lobby, "/ladder/reward/milestone/claim")]
public class LadderMilestoneRewardClaimRequest : IRequest<LadderMilestoneRewardClaimResponse>
{
    public ObjectId TournamentId { get; set; }
    public LadderStage Stage { get; set; }
    /// <summary>
    /// Has meaning only together with the stage and the tournament, as all three go into one claim.
    /// </summary>
    public LadderMilestone Milestone { get; set; }
}

public class LadderMilestoneRewardClaimResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/ladder/reward/tournament/status")]
public class LadderTournamentRewardStatusRequest : IRequest<LadderTournamentRewardStatusResponse>
{
    public ObjectId TournamentId { get; set; }
}

public class LadderTournamentRewardStatusResponse
{
    /// <summary>
    /// One object where milestones have a list, because this reward belongs to the tournament and
    /// not to a stage.
    /// </summary>
    public LadderTakenTournamentRewardDto Reward { get; set; }
}

[HttpCall(HttpService.Lobby, "/ladder/reward/tournament/claim")]
public class LadderTournamentRewardClaimRequest : IRequest<LadderTournamentRewardClaimResponse>
{
    /// <summary>
    /// Neither rank nor points are sent, so what is due has to be worked out where the claim is
    /// handled.
    /// </summary>
    public ObjectId TournamentId { get; set; }
}

public class LadderTournamentRewardClaimResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/ladder/analytics/events")]
public class LadderAnalyticsEventsRequest : IRequest<LadderAnalyticsEventsResponse>;

public class LadderAnalyticsEventsResponse
{
    public List<LadderAnalyticsEventDto> Events { get; set; }
}
