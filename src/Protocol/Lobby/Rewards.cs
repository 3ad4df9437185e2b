/*
 * Carries the calls by which a player collects rewards: calendar days, online time, level-up
 * chests, a return after absence, quests and mail. Most sources pair a call that reads the current
 * state with one that claims, and the claim names its target by the ids or numbers that the first
 * call deals in. Claims answer with an inventory delta but not with the new state, so a client
 * updates its own copy or reads again.
 */
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;

namespace Shared.Protocol.Lobby;

[HttpCall(HttpService.Lobby, "/calendar/reward/get")]
public class CalendarRewardGetCalendarsRequest : IRequest<CalendarRewardGetCalendarsResponse>;

public class CalendarRewardGetCalendarsResponse
{
    public List<CalendarRewardDataDto> CalendarRewards { get; set; }
}

[HttpCall(HttpService.Lobby, "/calendar/reward/claim")]
public class CalendarRewardClaimRequest : IRequest<CalendarRewardClaimResponse>
{
    public int CalendarId { get; set; }
    /// <summary>
    /// Names the day itself, not a distance from today.
    /// </summary>
    public int DayNumber { get; set; }
    public bool IsAdApplied { get; set; }
}

public class CalendarRewardClaimResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/calendar/reward/claim/all")]
public class CalendarRewardClaimAllRequest : IRequest<CalendarRewardClaimAllResponse>
{
    public int CalendarId { get; set; }
    /// <summary>
    /// One flag for the whole call, so an advert can't be applied to some of the claimed days and
    /// not to others.
    /// </summary>
    public bool IsAdApplied { get; set; }
}

public class CalendarRewardClaimAllResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/reward/online/get")]
public class OnlineTimeRewardGetClaimedRequest : IRequest<OnlineTimeRewardGetClaimedResponse>;

public class OnlineTimeRewardGetClaimedResponse
{
    /// <summary>
    /// Once this time has passed, RewardNumbers is out of date and has to be read again.
    /// </summary>
    public DateTime NextResetTimestamp { get; set; }

    /// <summary>The rewards claimed since the last reset.</summary>
    public List<int> RewardNumbers { get; set; }
}

[HttpCall(HttpService.Lobby, "/reward/online/claim")]
public class OnlineTimeRewardClaimRequest : IRequest<OnlineTimeRewardClaimResponse>
{
    public int RewardNumber { get; set; }
}

public class OnlineTimeRewardClaimResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/character/levelup/claim/chest/ad")]
public class ClaimLevelupAdChestRequest : IRequest<ClaimLevelupAdChestResponse>
{
    /// <summary>
    /// A value and not a bare call, so the request can say false as well as true; read it before
    /// granting the chest.
    /// </summary>
    public bool IsClaimed { get; set; }
}

public class ClaimLevelupAdChestResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/reward/return/claim")]
public class ClaimReturnRewardRequest : IRequest<ClaimReturnRewardResponse>
{
    public bool IsRewardClaimed { get; set; }
}

public class ClaimReturnRewardResponse : InventoryUpdatedResponse
{
    /// <summary>
    /// The server tells which day was rewarded, since the request names none.
    /// </summary>
    public int DayNumber { get; set; }
}

[HttpCall(HttpService.Lobby, "/quests/get")]
public class QuestDataRequest : IRequest<QuestDataResponse>;

public class QuestDataResponse
{
    public QuestsDataDto QuestsData { get; set; }
}

[HttpCall(HttpService.Lobby, "/quests/claim")]
public class QuestClaimRequest : IRequest<QuestClaimResponse>
{
    /// <summary>
    /// Claims the quest itself; a single task within it goes through QuestTaskClaimRequest.
    /// </summary>
    public int QuestDescriptorId { get; set; }
}

public class QuestClaimResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/quests/claim/task")]
public class QuestTaskClaimRequest : IRequest<QuestTaskClaimResponse>
{
    public int TaskId { get; set; }
    /// <summary>
    /// Sent with TaskId, so that the task is looked up within its quest.
    /// </summary>
    public int QuestDescriptorId { get; set; }
}

public class QuestTaskClaimResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/mail/list")]
public class MailListRequest : IRequest<MailListResponse>;

public class MailListResponse
{
    public List<MailDto> Mails { get; set; }
}

[HttpCall(HttpService.Lobby, "/mail/read")]
public class MailReadRequest : IRequest<MailReadResponse>
{
    /// <summary>
    /// Several mails can be marked in one call, whereas MailClaimRequest takes one mail at a time.
    /// </summary>
    public List<ObjectId> MailIds { get; set; }
}

/// <summary>
/// Brings no mails back, so the client marks them as read by itself.
/// </summary>
public class MailReadResponse;

[HttpCall(HttpService.Lobby, "/mail/claim")]
public class MailClaimRequest : IRequest<MailClaimResponse>
{
    public ObjectId MailId { get; set; }
}

public class MailClaimResponse : InventoryUpdatedResponse;
