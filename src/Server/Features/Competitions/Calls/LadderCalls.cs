using Server.Features.Clans;
using Server.Players;
using Shared.Protocol.Lobby;

namespace Server.Features.Competitions;

/// <summary>Puts a <see cref="Participation"/> into the records of the ladder.</summary>
static class LadderCalls
{
    const CompetitionType Type = CompetitionType.Ladder;

    public static LadderActiveTournamentsResponse Answer(Player player, LadderActiveTournamentsRequest request) =>
        new() { Tournaments = Participation.FindListed(player, Type) is { } participation ? [Describe(participation)] : [] };

    public static LadderEarnedPointsResponse Answer(Player player, LadderEarnedPointsRequest request)
    {
        var participation = Participation.Get(player, Type, request.TournamentId);
        var id = request.CharacterId == ObjectId.Empty ? player.Id : request.CharacterId;
        var points = participation.PointsOf(id == player.Id ? participation.Side : participation.GetSide(id));
        return new() { Profile = player.Work.FindProfileWithClan(id)!, StagePoints = points.ToDictionary(it => (LadderStage)it.Stage, it => it.Points) };
    }

    public static LadderMilestoneRewardStatusResponse Answer(Player player, LadderMilestoneRewardStatusRequest request) =>
        new() { Rewards = Milestones(Participation.Get(player, Type, request.TournamentId)) };

    public static LadderMilestoneRewardClaimResponse Answer(Player player, LadderMilestoneRewardClaimRequest request)
    {
        Participation.Get(player, Type, request.TournamentId).ClaimMilestone((int)request.Stage, (int)request.Milestone);
        return new();
    }

    public static LadderTournamentRewardStatusResponse Answer(Player player, LadderTournamentRewardStatusRequest request) =>
        new() { Reward = Participation.Get(player, Type, request.TournamentId).FinalReward<LadderTakenTournamentRewardDto>() };

    public static LadderTournamentRewardClaimResponse Answer(Player player, LadderTournamentRewardClaimRequest request)
    {
        Participation.Get(player, Type, request.TournamentId).ClaimFinalReward();
        return new();
    }

    public static LadderAnalyticsEventsResponse Answer(Player player, LadderAnalyticsEventsRequest request) => new()
    {
        Events = player.TakeScoreEvents(Type).ConvertAll(it => new LadderAnalyticsEventDto
        {
            CreatedOn = it.Time, TournamentId = it.Edition, League = it.League, Stage = (LadderStage)it.Stage, Task = it.Task, Points = it.Points,
            TotalEarnedPoints = it.Own.InAll, CurrentStageEarnedPoints = it.Own.InStage, CharacterId = player.Id,
        }),
    };

    static LadderTournamentDto Describe(Participation it) => new()
    {
        Id = it.Edition.Id,
        DescriptorId = it.Edition.Rules.Key,
        BeginTime = it.Edition.Begin,
        League = it.League,
        Status = (LadderMemberStatus)it.Status,
        Grid = it.Tournament is { } tournament ? Grid(tournament) : null,
        TournamentReward = it.FinalReward<LadderTakenTournamentRewardDto>(),
        MilestoneRewards = Milestones(it),
    };

    static LadderGridDto Grid(Tournament tournament)
    {
        var ranking = tournament.Rank(tournament.State.Sides.Select(side => side.Id), (int)LadderStage.Active);
        return new()
        {
            League = tournament.State.League,
            Profiles = tournament.Work.ReadProfilesWithClans(ranking.Select(row => row.Side)),
            Points = ranking.ToDictionary(row => row.Side, row => row.Score.Points),
            Places = ranking.Index().ToDictionary(row => row.Item.Side, row => row.Index + 1),
        };
    }

    static List<LadderTakenMilestoneRewardDto> Milestones(Participation participation) => participation.Milestones().Select(it =>
        new LadderTakenMilestoneRewardDto { Stage = (LadderStage)it.Stage, Milestone = (LadderMilestone)it.Index, Available = it.Available, Taken = it.Taken })
        .ToList();
}
