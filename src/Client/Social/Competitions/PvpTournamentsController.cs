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

/// <summary>Player against player.</summary>
public sealed class PvpTournamentsController()
    : BracketController("PvpTournamentsId", NotifyFlags.PvpCreate | NotifyFlags.PvpDelete | NotifyFlags.PvpUpdate | NotifyFlags.PvpMilestonePassed)
{
    [Inject] readonly UserProfileController profile = null!;

    public PvpTournamentDto? ActiveTournament => (PvpTournamentDto?)Tournament?.Record;
    public PvpDescriptor? PvpDescriptor => Settings.PvpDescriptors.Find(row => row.PvpKey == ActiveTournament?.DescriptorId);
    public PvpStage CurrentStage => (PvpStage)Stage;
    public PvpMemberStatus QualificationStatus => ActiveTournament?.Status ?? PvpMemberStatus.None;
    public override ObjectId MyId => profile.MyId;

    protected override int FinishedStage => (int)PvpStage.Finished;
    protected override TimeSpan CurrentDuration => PvpDescriptor!.GetDurationForStage(CurrentStage);

    /// <summary>Offered to authors: what the player has earned in a tournament, stage by stage.</summary>
    public IAsyncResponse<PvpEarnedPointsResponse> GetEarnedPoints(ObjectId tournamentId) =>
        Rpc.Request(new PvpEarnedPointsRequest { TournamentId = tournamentId });

    public override UIInfo GetWindowView() => IsPlaying ? Views.PvpTournamentWindow : Views.PvpUpcomingWindow;

    protected override CompetitionRules? FindRules() => PvpDescriptor is { } descriptor ? CompetitionRules.Of(Settings, descriptor) : null;

    protected override IAsyncResponse<TournamentInfo?> RequestTournament() =>
        RequestState(new PvpActiveTournamentsRequest()).Select(answer => answer.Tournaments is [var first, ..] ? Read(first) : null);

    protected override IAsyncResponse<List<MilestoneStatus>> RequestMilestones(ObjectId tournamentId) =>
        RequestState(new PvpMilestoneRewardStatusRequest { TournamentId = tournamentId }).Select(answer => Read(answer.Rewards));

    protected override IAsyncResponse<RewardStatus> RequestFinalReward(ObjectId tournamentId) =>
        RequestState(new PvpTournamentRewardStatusRequest { TournamentId = tournamentId }).Select(answer => Read(answer.Reward));

    protected override IAsyncResponse<InventoryUpdatedResponse> SendMilestoneClaim(ObjectId tournamentId, int stage, int milestone) =>
        Claim(new PvpMilestoneRewardClaimRequest { TournamentId = tournamentId, Stage = (PvpStage)stage, Milestone = (PvpMilestone)milestone });

    protected override IAsyncResponse<InventoryUpdatedResponse> SendFinalClaim(ObjectId tournamentId) =>
        Claim(new PvpTournamentRewardClaimRequest { TournamentId = tournamentId });

    static TournamentInfo Read(PvpTournamentDto it) => new(it, it.Id, it.BeginTime, it.League, it.Status == PvpMemberStatus.Participant)
    {
        GridLeague = it.Grid?.League,
        Milestones = Read(it.MilestoneRewards),
        FinalReward = Read(it.TournamentReward),
        Places = it.Grid?.Places?.ToDictionary(row => row.Key, row => (int)row.Value),
        Rounds = [Read(it.Grid?.Stage1), Read(it.Grid?.Stage2), Read(it.Grid?.Stage3)],
    };

    static List<BracketPair>? Read(List<PvpPairDto>? pairs) =>
        pairs?.ConvertAll(pair => new BracketPair(pair.Participants?.ConvertAll(side => new BracketSide(side.CharacterId, side.Points)) ?? [], pair.WinnerId));
}
