using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Shared.Protocol.Clans;

[HttpCall(HttpService.Clans, "/cvc/tournaments")]
public class CvcActiveTournamentsRequest : IRequest<CvcActiveTournamentsResponse>;

public class CvcActiveTournamentsResponse
{
    public List<CvcTournamentDto> Tournaments { get; set; }
}

[HttpCall(HttpService.Clans, "/cvc/points")]
public class CvcEarnedPointsRequest : IRequest<CvcEarnedPointsResponse>
{
    public ObjectId ClanId { get; set; }
    public ObjectId TournamentId { get; set; }
}

public class CvcEarnedPointsResponse
{
    public ClanDto Clan { get; set; }
    public List<CvcPointsDto> Points { get; set; }
}

[HttpCall(HttpService.Clans, "/cvc/reward/milestone/status")]
public class CvcMilestoneRewardStatusRequest : IRequest<CvcMilestoneRewardStatusResponse>
{
    public ObjectId TournamentId { get; set; }
}

public class CvcMilestoneRewardStatusResponse
{
    public List<CvcTakenMilestoneRewardDto> Rewards { get; set; }
}

[HttpCall(HttpService.Clans, "/cvc/reward/milestone/claim")]
public class CvcMilestoneRewardClaimRequest : IRequest<CvcMilestoneRewardClaimResponse>
{
    public ObjectId TournamentId { get; set; }
    public CvcStage Stage { get; set; }
    public CvcMilestone Milestone { get; set; }
}

public class CvcMilestoneRewardClaimResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Clans, "/cvc/reward/tournament/status")]
public class CvcTournamentRewardStatusRequest : IRequest<CvcTournamentRewardStatusResponse>
{
    public ObjectId TournamentId { get; set; }
}

public class CvcTournamentRewardStatusResponse
{
    public CvcTakenTournamentRewardDto Reward { get; set; }
}

[HttpCall(HttpService.Clans, "/cvc/reward/tournament/claim")]
public class CvcTournamentRewardClaimRequest : IRequest<CvcTournamentRewardClaimResponse>
{
    public ObjectId TournamentId { get; set; }
}

public class CvcTournamentRewardClaimResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Clans, "/cvc/analytics/events")]
public class CvcAnalyticsEventsRequest : IRequest<CvcAnalyticsEventsResponse>;

public class CvcAnalyticsEventsResponse
{
    public List<CvcAnalyticsEventDto> Events { get; set; }
}
