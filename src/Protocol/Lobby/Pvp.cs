/*
 * Carries the calls of the duel tournaments, in the same pattern as those of the ladder but with
 * their own stage, milestone and reward types. The list of active tournaments comes first, because
 * the calls for points and rewards need a tournament's id. Status calls only read, while claims
 * answer with an inventory delta that the client must apply. A change to the common pattern has to
 * be made in both sets.
 */
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Shared.Protocol.Lobby;

[HttpCall(HttpService.Lobby, "/pvp/tournaments")]
public class PvpActiveTournamentsRequest : IRequest<PvpActiveTournamentsResponse>;

public class PvpActiveTournamentsResponse
{
    public List<PvpTournamentDto> Tournaments { get; set; }
}

[HttpCall(HttpService.Lobby, "/pvp/points")]
public class PvpEarnedPointsRequest : IRequest<PvpEarnedPointsResponse>
{
    /// <summary>An empty id is the caller.</summary>
    public ObjectId CharacterId { get; set; }

    public ObjectId TournamentId { get; set; }
}

public class PvpEarnedPointsResponse
{
    public ProfileDto Profile { get; set; }
    /// <summary>
    /// Holds a separate sum for each stage, so a total has to be added up by the reader: 300 and
    /// 450 in two stages make 750.
    /// </summary>
    public Dictionary<PvpStage, long> StagePoints { get; set; }
}

[HttpCall(HttpService.Lobby, "/pvp/reward/milestone/status")]
public class PvpMilestoneRewardStatusRequest : IRequest<PvpMilestoneRewardStatusResponse>
{
    public ObjectId TournamentId { get; set; }
}

public class PvpMilestoneRewardStatusResponse
{
    /// <summary>
    /// The rewards taken in this one tournament, across its stages; compare with it before offering
    /// a claim.
    /// </summary>
    public List<PvpTakenMilestoneRewardDto> Rewards { get; set; }
}

[HttpCall(HttpService.Lobby, "/pvp/reward/milestone/claim")]
public class PvpMilestoneRewardClaimRequest : IRequest<PvpMilestoneRewardClaimResponse>
{
    public ObjectId TournamentId { get; set; }
    /// <summary>
    /// Needed beside the milestone, since a milestone alone does not say in which stage it was
    /// reached.
    /// </summary>
    public PvpStage Stage { get; set; }
    public PvpMilestone Milestone { get; set; }
}

public class PvpMilestoneRewardClaimResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/pvp/reward/tournament/status")]
public class PvpTournamentRewardStatusRequest : IRequest<PvpTournamentRewardStatusResponse>
{
    public ObjectId TournamentId { get; set; }
}

public class PvpTournamentRewardStatusResponse
{
    /// <summary>
    /// A single object, as the reward is for the whole tournament; the milestone status returns a
    /// list.
    /// </summary>
    public PvpTakenTournamentRewardDto Reward { get; set; }
}

[HttpCall(HttpService.Lobby, "/pvp/reward/tournament/claim")]
public class PvpTournamentRewardClaimRequest : IRequest<PvpTournamentRewardClaimResponse>
{
    public ObjectId TournamentId { get; set; }
}

/// <summary>
/// The goods come only through the inherited delta; the status call has to be repeated to refresh
/// the taken reward.
/// </summary>
public class PvpTournamentRewardClaimResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/pvp/analytics/events")]
public class PvpAnalyticsEventsRequest : IRequest<PvpAnalyticsEventsResponse>;

public class PvpAnalyticsEventsResponse
{
    /// <summary>
    /// Events are only reported here; this answer carries no inventory delta.
    /// </summary>
    public List<PvpAnalyticsEventDto> Events { get; set; }
}
