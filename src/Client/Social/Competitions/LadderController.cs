using Game.Extensions;
using Game.Net;
using Game.UI.Base.Other;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>The players of a league collect points in one long stage, and are paid by ranges of places.</summary>
public sealed class LadderController()
    : CompetitionController("LadderTournamentsId",
        NotifyFlags.LadderCreate | NotifyFlags.LadderDelete | NotifyFlags.LadderUpdate | NotifyFlags.LadderMilestonePassed)
{
    [Inject] readonly UserProfileController profile = null!;

    public LadderTournamentDto? ActiveTournament => (LadderTournamentDto?)Tournament?.Record;
    public LadderDescriptor? LadderDescriptor => Settings.LadderDescriptors.Find(row => row.LadderKey == ActiveTournament?.DescriptorId);
    public LadderStage CurrentStage => (LadderStage)Stage;
    public LadderMemberStatus QualificationStatus => ActiveTournament?.Status ?? LadderMemberStatus.None;
    public override ObjectId MyId => profile.MyId;
    public override bool IHavePrizePlace => GetMyRewardGroup() > 0;

    protected override int FinishedStage => (int)LadderStage.Finished;
    protected override TimeSpan CurrentDuration => LadderDescriptor!.GetDurationForStage(CurrentStage);

    /// <summary>Which range of places covers this one, counted from 1; 0 for none.</summary>
    public int GetRewardGroup(int place) => GetRewards().FindIndex(reward => reward.Covers(place)) + 1;

    public int GetMyRewardGroup() => GetRewardGroup(MyPlace);

    public override long GetEarnedPoints() => ActiveTournament?.Grid?.Points?.GetValueOrDefault(MyId) ?? 0;

    /// <summary>Offered to authors: what the player has earned in a tournament, stage by stage.</summary>
    public IAsyncResponse<LadderEarnedPointsResponse> GetEarnedPoints(ObjectId tournamentId) =>
        Rpc.Request(new LadderEarnedPointsRequest { TournamentId = tournamentId });

    public override UIInfo GetWindowView() => IsPlaying ? Views.LadderWindow : Views.LadderUpcomingWindow;

    protected override CompetitionRules? FindRules() => LadderDescriptor is { } descriptor ? CompetitionRules.Of(Settings, descriptor) : null;

    protected override IAsyncResponse<TournamentInfo?> RequestTournament() =>
        RequestState(new LadderActiveTournamentsRequest()).Select(answer => answer.Tournaments is [var first, ..] ? Read(first) : null);

    protected override IAsyncResponse<List<MilestoneStatus>> RequestMilestones(ObjectId tournamentId) =>
        RequestState(new LadderMilestoneRewardStatusRequest { TournamentId = tournamentId }).Select(answer => Read(answer.Rewards));

    protected override IAsyncResponse<RewardStatus> RequestFinalReward(ObjectId tournamentId) =>
        RequestState(new LadderTournamentRewardStatusRequest { TournamentId = tournamentId }).Select(answer => Read(answer.Reward));

    protected override IAsyncResponse<InventoryUpdatedResponse> SendMilestoneClaim(ObjectId tournamentId, int stage, int milestone) =>
        Claim(new LadderMilestoneRewardClaimRequest { TournamentId = tournamentId, Stage = (LadderStage)stage, Milestone = (LadderMilestone)milestone });

    protected override IAsyncResponse<InventoryUpdatedResponse> SendFinalClaim(ObjectId tournamentId) =>
        Claim(new LadderTournamentRewardClaimRequest { TournamentId = tournamentId });

    static TournamentInfo Read(LadderTournamentDto it) => new(it, it.Id, it.BeginTime, it.League, it.Status == LadderMemberStatus.Participant)
    {
        GridLeague = it.Grid?.League,
        Milestones = Read(it.MilestoneRewards),
        FinalReward = Read(it.TournamentReward),
        Places = it.Grid?.Places,
    };
}
