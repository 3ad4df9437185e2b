using Game.Extensions;
using Game.Net;
using Game.UI.Base.Other;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Clans;
using Shared.Protocol.Lobby.Base;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>Clan against clan, after a stage in which the clan has to qualify.</summary>
public sealed class UserClanTournamentsController()
    : BracketController("tournamentsId", NotifyFlags.CvcCreate | NotifyFlags.CvcDelete | NotifyFlags.CvcUpdate | NotifyFlags.CvcMilestonePassed)
{
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly RpcController rpcController = null!;

    public CvcTournamentDto? ActiveTournament => (CvcTournamentDto?)Tournament?.Record;
    public CvcDescriptor? CvCDescriptor => Settings.CvcDescriptors.Find(row => row.CvcKey == ActiveTournament?.DescriptorId);
    public CvcStage CurrentStage => (CvcStage)Stage;
    public CvcMemberStatus QualificationStatus => ActiveTournament?.Status ?? CvcMemberStatus.QualificationNotPassed;
    public long QualificationPoints => ActiveTournament?.Applicant?.QualificationPoints ?? 0;
    public int QualifiedMembers => ActiveTournament?.Applicant?.QualifiedMembers ?? 0;
    public override ObjectId MyId => clans.MyClanInfo?.Id ?? ObjectId.Empty;

    /// <summary>A player without a clan counts as one.</summary>
    public override bool IsNewClanMember => clans.MyMemberData is not { } member || member.JoinedTime > (Tournament?.BeginTime ?? Game.ServerTime);

    protected override int FinishedStage => (int)CvcStage.Finished;
    protected override TimeSpan CurrentDuration => CvCDescriptor!.GetDurationForStage(CurrentStage);

    public IAsyncResponse<CvcEarnedPointsResponse> GetCvcEarnedPoints(ObjectId clanId, ObjectId tournamentId) =>
        Rpc.Request(new CvcEarnedPointsRequest { ClanId = clanId, TournamentId = tournamentId });

    /// <summary>The points of the player's own clan, however often the server has to be asked for them.</summary>
    public IAsyncResponse<CvcEarnedPointsResponse> GetMyClansPoints() =>
        rpcController.RequestUntilAnswered(new CvcEarnedPointsRequest { ClanId = MyId, TournamentId = Tournament!.Id });

    public override long GetEarnedPoints() => clans.InClan && CurrentStage == CvcStage.Qualification ? QualificationPoints : base.GetEarnedPoints();

    public override UIInfo GetWindowView() => IsPlaying ? Views.ClanTournamentsWindow : Views.ClanQualificationWindow;

    protected override CompetitionRules? FindRules() => CvCDescriptor is { } descriptor ? CompetitionRules.Of(Settings, descriptor) : null;

    protected override IAsyncResponse<TournamentInfo?> RequestTournament() =>
        RequestState(new CvcActiveTournamentsRequest()).Select(answer => answer.Tournaments is [var first, ..] ? Read(first) : null);

    protected override IAsyncResponse<List<MilestoneStatus>> RequestMilestones(ObjectId tournamentId) =>
        RequestState(new CvcMilestoneRewardStatusRequest { TournamentId = tournamentId }).Select(answer => Read(answer.Rewards));

    protected override IAsyncResponse<RewardStatus> RequestFinalReward(ObjectId tournamentId) =>
        RequestState(new CvcTournamentRewardStatusRequest { TournamentId = tournamentId }).Select(answer => Read(answer.Reward));

    protected override IAsyncResponse<InventoryUpdatedResponse> SendMilestoneClaim(ObjectId tournamentId, int stage, int milestone) =>
        Claim(new CvcMilestoneRewardClaimRequest { TournamentId = tournamentId, Stage = (CvcStage)stage, Milestone = (CvcMilestone)milestone });

    protected override IAsyncResponse<InventoryUpdatedResponse> SendFinalClaim(ObjectId tournamentId) =>
        Claim(new CvcTournamentRewardClaimRequest { TournamentId = tournamentId });

    protected override void OnInitialize()
    {
        clans.OnSetClanInfo.Subscribe(Lifetime, _ => GetTournaments());
        base.OnInitialize();
    }

    static LeagueType LeagueOf(CvcTournamentDto it) => it.Grid?.League ?? it.Applicant?.League ?? LeagueType.Copper;

    static TournamentInfo Read(CvcTournamentDto it) => new(it, it.Id, it.BeginTime, LeagueOf(it), it.Status == CvcMemberStatus.Participant)
    {
        GridLeague = it.Grid?.League,
        Milestones = Read(it.MilestoneRewards),
        FinalReward = Read(it.TournamentReward),
        Places = it.Grid?.Places?.ToDictionary(row => row.Key, row => (int)row.Value),
        Rounds = [Read(it.Grid?.Stage1), Read(it.Grid?.Stage2), Read(it.Grid?.Stage3)],
    };

    static List<BracketPair>? Read(List<CvcPairDto>? pairs) =>
        pairs?.ConvertAll(pair => new BracketPair(pair.Participants?.ConvertAll(side => new BracketSide(side.ClanId, side.Points)) ?? [], pair.WinnerId));
}
