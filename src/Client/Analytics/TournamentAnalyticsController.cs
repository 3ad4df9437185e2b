/*
 * Waits for the server's change flags, requests the counted points of the competition that each
 * flag stands for, and logs one event for each entry of the answer. Clan tasks have an event of
 * their own; x8 and ladder share one, which Send builds. Nothing is kept between requests, and an
 * entry is reported only if the descriptor of its competition is there, since the event needs its
 * id.
 */
using Game.Net;
using Game.Social;
using Shared.Protocol.Clans;
using Shared.Protocol.Lobby;
using Shared.Types.Enums;

namespace Game.Analytics;

/// <summary>The names of these values are what the events say.</summary>
public enum CompetitionName { x8 = 0, ladder = 1 }

/// <summary>Fetches the points that the server has counted in the competitions, and reports each gain.</summary>
public sealed class TournamentAnalyticsController : Controller
{
    [Inject] readonly ServerChangesController changes = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly UserModel user = null!;
    /// <summary>
    /// This controller and the two below are asked only for the id of their competition; the points
    /// come with the server's answer.
    /// </summary>
    [Inject] readonly UserClanTournamentsController clanCup = null!;
    [Inject] readonly PvpTournamentsController pvp = null!;
    [Inject] readonly LadderController ladder = null!;

    protected override void OnInitialize() => changes.OnServerChanges.Subscribe(Lifetime, flags =>
    {
        // One change can carry several flags, so each is tested by itself and may start its own
        // request.
        if (flags.HasFlag(NotifyFlags.CvcAnalytics))
            RequestCvCAnalitics();
        if (flags.HasFlag(NotifyFlags.PvpAnalytics))
            RequestPvPAnalitics();
        if (flags.HasFlag(NotifyFlags.LadderAnalytics))
            RequestLadderAnalitics();
    });

    /// <summary>
    /// Entries are logged only when the request succeeds.
    /// </summary>
    void RequestCvCAnalitics() => rpc.Rpc.Request(new CvcAnalyticsEventsRequest()).OnSuccess(answer =>
    {
        // Looked up when the answer arrives, not when the request is sent. Without a descriptor,
        // none of its entries are logged.
        if (clanCup.CvCDescriptor is not { } descriptor)
            return;

        // An answer without a list counts as an empty one. League is sent one higher than its enum
        // value, so value 0 goes out as 1.
        foreach (var it in answer.Events ?? [])
            analytics.LogBackEndEvent("ClanTaskCompleted", new()
            {
                ["CompetitionId"] = descriptor.Id,
                ["Points"] = it.Points,
                ["TaskId"] = $"{it.Task}",
                ["ClanId"] = $"{it.ClanId}",
                ["League"] = (int)it.League + 1,
                ["Stage"] = RoundNumber(it.Stage - CvcStage.Stage1),
                ["CompetitionPoint"] = it.TotalEarnedPoints,
                ["ClanStagePoint"] = it.CurrentStageClanPoints,
                ["ClanPoint"] = it.TotalClanPoints,
                ["StagePoints"] = it.CurrentStageEarnedPoints,
                ["AccountLevel"] = user.AccountLevel.Current,
                ["OpenedWorldId"] = (int)campaign.CampaignProgress.ChapterId,
            });
    });

    void RequestPvPAnalitics() => rpc.Rpc.Request(new PvpAnalyticsEventsRequest()).OnSuccess(answer =>
    {
        // The distance from Stage1 becomes a round that counts from 1: Stage1 itself gives 0 and
        // is sent as 1, the stage after it as 2. A stage before Stage1 gives a negative number and
        // is sent as 0. A missing descriptor passes null, which Send turns away.
        foreach (var it in answer.Events ?? [])
            Send(CompetitionName.x8, pvp.PvpDescriptor?.Id, it.Task, it.League, RoundNumber(it.Stage - PvpStage.Stage1),
                it.Points, it.CurrentStageEarnedPoints, it.TotalEarnedPoints);
    });

    void RequestLadderAnalitics() => rpc.Rpc.Request(new LadderAnalyticsEventsRequest()).OnSuccess(answer =>
    {
        // The ladder's entries have round 1 throughout, without a call to RoundNumber.
        foreach (var it in answer.Events ?? [])
            Send(CompetitionName.ladder, ladder.LadderDescriptor?.Id, it.Task, it.League, round: 1, it.Points,
                it.CurrentStageEarnedPoints, it.TotalEarnedPoints);
    });

    /// <summary>0 for a stage that is no round.</summary>
    static int RoundNumber(int afterFirst) => afterFirst is >= 0 and < BracketController.RoundCount ? afterFirst + 1 : 0;

    /// <summary>
    /// The three sums are easy to mix up, being of one type: points are those of the entry, inStage
    /// those earned in the current stage, inAll those earned in total. The round must come ready
    /// made, as it is sent unchanged.
    /// </summary>
    void Send(CompetitionName name, int? descriptorId, CompetitionTaskType task, LeagueType league, int round, long points, long inStage, long inAll)
    {
        // Without an id the entry is dropped before anything is logged, so callers can pass a
        // missing descriptor's id as it is.
        if (descriptorId is not { } id)
            return;

        analytics.LogBackEndEvent("CompetiotionTaskCompleted", new()
        {
            ["CompetitionName"] = $"{name}",
            ["CompetitionId"] = id,
            ["Points"] = points,
            ["TaskId"] = $"{task}",
            ["League"] = (int)league + 1,
            ["Stage"] = round,
            ["CompetitionPoint"] = inAll,
            ["StagePoints"] = inStage,
            ["AccountLevel"] = user.AccountLevel.Current,
            ["OpenedWorldId"] = (int)campaign.MaxChapterId,
            ["MissionId"] = (int)campaign.MaxMissionId,
        });
    }
}
