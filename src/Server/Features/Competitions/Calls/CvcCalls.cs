using Server.Features.Clans;
using Server.Players;
using Shared.Protocol.Clans;

namespace Server.Features.Competitions;

/// <summary>Puts a <see cref="Participation"/> into the records of the clans' tournament.</summary>
static class CvcCalls
{
    const CompetitionType Type = CompetitionType.Cvc;

    public static CvcActiveTournamentsResponse Answer(Player player, CvcActiveTournamentsRequest request) =>
        new() { Tournaments = Participation.FindListed(player, Type) is { } participation ? [Describe(participation)] : [] };

    public static CvcEarnedPointsResponse Answer(Player player, CvcEarnedPointsRequest request)
    {
        var participation = Participation.Get(player, Type, request.TournamentId);
        var side = request.ClanId == participation.Clan?.Id ? participation.Side : participation.GetSide(request.ClanId);
        var clan = player.Work.FindClan(request.ClanId) ?? throw new Refusal(ErrorCode.CvcTournamentNotFound);
        return new() { Clan = clan.ToDto(), Points = [.. clan.MembersIn(participation.Edition).Select(Points)] };

        CvcPointsDto Points(ClanMember member)
        {
            var rounds = side?.Entrants.Find(it => it.Id == member.Id) is { } entrant ? participation.PointsOf(side, entrant) : [];
            var stages = rounds.Prepend((Stage: Qualification.Stage, Points: Qualification.PointsOf(player.Work, participation.Edition, member)));
            return new() { CharacterId = member.Id, StagePoints = stages.ToDictionary(it => (CvcStage)it.Stage, it => it.Points) };
        }
    }

    public static CvcMilestoneRewardStatusResponse Answer(Player player, CvcMilestoneRewardStatusRequest request) =>
        new() { Rewards = Milestones(Participation.Get(player, Type, request.TournamentId)) };

    public static CvcMilestoneRewardClaimResponse Answer(Player player, CvcMilestoneRewardClaimRequest request)
    {
        Participation.Get(player, Type, request.TournamentId).ClaimMilestone((int)request.Stage, (int)request.Milestone);
        return new();
    }

    public static CvcTournamentRewardStatusResponse Answer(Player player, CvcTournamentRewardStatusRequest request) =>
        new() { Reward = Participation.Get(player, Type, request.TournamentId).FinalReward<CvcTakenTournamentRewardDto>() };

    public static CvcTournamentRewardClaimResponse Answer(Player player, CvcTournamentRewardClaimRequest request)
    {
        Participation.Get(player, Type, request.TournamentId).ClaimFinalReward();
        return new();
    }

    public static CvcAnalyticsEventsResponse Answer(Player player, CvcAnalyticsEventsRequest request) => new()
    {
        Events = player.TakeScoreEvents(Type).ConvertAll(it => new CvcAnalyticsEventDto
        {
            CreatedOn = it.Time, TournamentId = it.Edition, League = it.League, Stage = (CvcStage)it.Stage, Task = it.Task, Points = it.Points,
            TotalEarnedPoints = it.Own.InAll, CurrentStageEarnedPoints = it.Own.InStage,
            ClanId = it.ClanNumber, TotalClanPoints = it.OfSide.InAll, CurrentStageClanPoints = it.OfSide.InStage,
        }),
    };

    static CvcTournamentDto Describe(Participation it) => new()
    {
        Id = it.Edition.Id,
        DescriptorId = it.Edition.Rules.Key,
        BeginTime = it.Edition.Begin,
        League = it.League,
        Status = StatusOf(it),
        Grid = it.Tournament is { } tournament ? Grid(tournament) : null,
        TournamentReward = it.FinalReward<CvcTakenTournamentRewardDto>(),
        MilestoneRewards = Milestones(it),
        StagePoints = it.PointsOf(it.Side).ToDictionary(row => (CvcStage)row.Stage, row => row.Points),
        Applicant = it.Clan?.Apply(it.Edition),
    };

    static CvcMemberStatus StatusOf(Participation it) =>
        it.Tournament is not null ? CvcMemberStatus.Participant
        : it.Clan is null ? CvcMemberStatus.None
        : it.Clan.State.Created > it.Edition.Begin ? CvcMemberStatus.ClanCreationRestriction
        : it.Stage < it.Edition.Rules.Matchmaking ? CvcMemberStatus.None
        : it.Clan.HasQualified(it.Edition) ? CvcMemberStatus.QualificationMissed
        : CvcMemberStatus.QualificationNotPassed;

    static CvcGridDto Grid(Tournament tournament) => new()
    {
        League = tournament.State.League,
        Clans = [.. tournament.State.Sides.Select(side => tournament.Work.FindClan(side.Id)?.ToInfo()).OfType<ClanInfoDto>()],
        Stage1 = Pairs(tournament, CvcStage.Stage1),
        Stage2 = Pairs(tournament, CvcStage.Stage2),
        Stage3 = Pairs(tournament, CvcStage.Stage3),
        Places = tournament.State.Ranking.ToDictionary(side => side, side => (CvcPlace)tournament.PlaceOf(side)),
    };

    static List<CvcPairDto> Pairs(Tournament tournament, CvcStage stage)
    {
        return tournament.PairsOf((int)stage)
            .ConvertAll(pair => new CvcPairDto { Participants = [Participant(pair.First), Participant(pair.Second)], WinnerId = pair.Winner });

        CvcParticipantDto Participant(ObjectId side)
        {
            var score = tournament.ScoreOf(tournament.FindSide(side)!, (int)stage);
            return new() { ClanId = side, Points = score.Points, Timestamp = score.Points > 0 ? score.Reached : tournament.Edition.StartOf((int)stage) };
        }
    }

    static List<CvcTakenMilestoneRewardDto> Milestones(Participation participation) => participation.Milestones().Select(it =>
        new CvcTakenMilestoneRewardDto { Stage = (CvcStage)it.Stage, Milestone = (CvcMilestone)it.Index, Available = it.Available, Taken = it.Taken }).ToList();
}
