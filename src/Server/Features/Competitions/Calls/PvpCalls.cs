using Server.Features.Clans;
using Server.Players;
using Shared.Protocol.Lobby;

namespace Server.Features.Competitions;

/// <summary>Puts a <see cref="Participation"/> into the records of the players' tournament.</summary>
static class PvpCalls
{
    const CompetitionType Type = CompetitionType.Pvp;

    public static PvpActiveTournamentsResponse Answer(Player player, PvpActiveTournamentsRequest request) =>
        new() { Tournaments = Participation.FindListed(player, Type) is { } participation ? [Describe(participation)] : [] };

    public static PvpEarnedPointsResponse Answer(Player player, PvpEarnedPointsRequest request)
    {
        var participation = Participation.Get(player, Type, request.TournamentId);
        var id = request.CharacterId == ObjectId.Empty ? player.Id : request.CharacterId;
        var points = participation.PointsOf(id == player.Id ? participation.Side : participation.GetSide(id));
        return new() { Profile = player.Work.FindProfileWithClan(id)!, StagePoints = points.ToDictionary(it => (PvpStage)it.Stage, it => it.Points) };
    }

    public static PvpMilestoneRewardStatusResponse Answer(Player player, PvpMilestoneRewardStatusRequest request) =>
        new() { Rewards = Milestones(Participation.Get(player, Type, request.TournamentId)) };

    public static PvpMilestoneRewardClaimResponse Answer(Player player, PvpMilestoneRewardClaimRequest request)
    {
        Participation.Get(player, Type, request.TournamentId).ClaimMilestone((int)request.Stage, (int)request.Milestone);
        return new();
    }

    public static PvpTournamentRewardStatusResponse Answer(Player player, PvpTournamentRewardStatusRequest request) =>
        new() { Reward = Participation.Get(player, Type, request.TournamentId).FinalReward<PvpTakenTournamentRewardDto>() };

    public static PvpTournamentRewardClaimResponse Answer(Player player, PvpTournamentRewardClaimRequest request)
    {
        Participation.Get(player, Type, request.TournamentId).ClaimFinalReward();
        return new();
    }

    public static PvpAnalyticsEventsResponse Answer(Player player, PvpAnalyticsEventsRequest request) => new()
    {
        Events = player.TakeScoreEvents(Type).ConvertAll(it => new PvpAnalyticsEventDto
        {
            CreatedOn = it.Time, TournamentId = it.Edition, League = it.League, Stage = (PvpStage)it.Stage, Task = it.Task, Points = it.Points,
            TotalEarnedPoints = it.Own.InAll, CurrentStageEarnedPoints = it.Own.InStage, CharacterId = player.Id,
        }),
    };

    static PvpTournamentDto Describe(Participation it) => new()
    {
        Id = it.Edition.Id,
        DescriptorId = it.Edition.Rules.Key,
        BeginTime = it.Edition.Begin,
        League = it.League,
        Status = it.Status,
        Grid = it.Tournament is { } tournament ? Grid(tournament) : null,
        TournamentReward = it.FinalReward<PvpTakenTournamentRewardDto>(),
        MilestoneRewards = Milestones(it),
        StagePoints = it.PointsOf(it.Side).ToDictionary(row => (PvpStage)row.Stage, row => row.Points),
    };

    static PvpGridDto Grid(Tournament tournament) => new()
    {
        League = tournament.State.League,
        Profiles = tournament.Work.ReadProfilesWithClans(tournament.State.Sides.Select(side => side.Id)),
        Stage1 = Pairs(tournament, PvpStage.Stage1),
        Stage2 = Pairs(tournament, PvpStage.Stage2),
        Stage3 = Pairs(tournament, PvpStage.Stage3),
        Places = tournament.State.Ranking.ToDictionary(side => side, side => (PvpPlace)tournament.PlaceOf(side)),
    };

    static List<PvpPairDto> Pairs(Tournament tournament, PvpStage stage)
    {
        return tournament.PairsOf((int)stage)
            .ConvertAll(pair => new PvpPairDto { Participants = [Participant(pair.First), Participant(pair.Second)], WinnerId = pair.Winner });

        PvpParticipantDto Participant(ObjectId side)
        {
            var score = tournament.ScoreOf(tournament.FindSide(side)!, (int)stage);
            return new() { CharacterId = side, Points = score.Points, Timestamp = score.Points > 0 ? score.Reached : tournament.Edition.StartOf((int)stage) };
        }
    }

    static List<PvpTakenMilestoneRewardDto> Milestones(Participation participation) => participation.Milestones().Select(it =>
        new PvpTakenMilestoneRewardDto { Stage = (PvpStage)it.Stage, Milestone = (PvpMilestone)it.Index, Available = it.Available, Taken = it.Taken }).ToList();
}
