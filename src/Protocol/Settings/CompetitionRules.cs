using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Settings.Game;

/// <summary>What a league pays for so many points in one stage; <paramref name="Index"/> is the number of the kind's milestone enumeration.</summary>
public sealed record CompetitionMilestone(int Index, int Points, int Bundle);

/// <summary>What a league pays for a range of final places.</summary>
public sealed record PlaceReward(int PlaceFrom, int PlaceTo, int Bundle)
{
    public bool Covers(int place) => PlaceFrom <= place && place <= PlaceTo;
}

/// <summary>
/// One descriptor of a competition with the rows that belong to it, in the same form for all three kinds, so that server and client each need only one
/// piece of code. A stage is the number of the kind's own enumeration: 0 is always "upcoming", and matchmaking comes right before the first round.
/// </summary>
public sealed class CompetitionRules
{
    public const int Upcoming = 0;

    public required int Key { get; init; }

    /// <summary>The first stage in which sides play against each other.</summary>
    public required int FirstRound { get; init; }

    public required int Finished { get; init; }
    public required TimeSpan Duration { get; init; }

    /// <summary>Gives a tournament's stage: the first time is its beginning, the second is the moment asked for.</summary>
    public required Func<DateTime, DateTime, int> StageAt { get; init; }

    /// <summary>From the tournament's beginning to that of a stage.</summary>
    public required Func<int, TimeSpan> DelayOf { get; init; }

    public required IReadOnlyList<CompetitionTaskDescriptor> Tasks { get; init; }

    /// <summary>The lowest first.</summary>
    public required ILookup<LeagueType, CompetitionMilestone> Milestones { get; init; }

    /// <summary>The best place first.</summary>
    public required ILookup<LeagueType, PlaceReward> Rewards { get; init; }

    public int Matchmaking => FirstRound - 1;

    public bool IsRound(int stage) => stage >= FirstRound && stage < Finished;

    public static CompetitionRules Of(GameSettings settings, CvcDescriptor it) => new()
    {
        Key = it.CvcKey,
        FirstRound = (int)CvcStage.Stage1,
        Finished = (int)CvcStage.Finished,
        Duration = it.GetCvcTournamentDuration(),
        StageAt = (begin, now) => (int)it.GetCvcTournamentStage(begin, now),
        DelayOf = stage => it.GetCvcStageDelay((CvcStage)stage, default, default),
        Tasks = settings.CvcTasks.FindAll(task => it.TaskKeyList.Contains(task.TaskKey)),
        Milestones = ByLeague(settings.CvcMilestones, it.MilestoneGroup),
        Rewards = ByLeague(settings.CvcRewards.Where(row => row.RewardGroup == it.RewardGroup)
            .Select(row => (row.League, new PlaceReward((int)row.Place, (int)row.Place, row.Bundle)))),
    };

    public static CompetitionRules Of(GameSettings settings, PvpDescriptor it) => new()
    {
        Key = it.PvpKey,
        FirstRound = (int)PvpStage.Stage1,
        Finished = (int)PvpStage.Finished,
        Duration = it.GetPvpTournamentDuration(),
        StageAt = (begin, now) => (int)it.GetPvpTournamentStage(begin, now),
        DelayOf = stage => it.GetPvpStageDelay((PvpStage)stage, default, default),
        Tasks = settings.PvpTasks.FindAll(task => it.TaskKeyList.Contains(task.TaskKey)),
        Milestones = ByLeague(settings.PvpMilestones, it.MilestoneGroup),
        Rewards = ByLeague(settings.PvpRewards.Where(row => row.RewardGroup == it.RewardGroup)
            .Select(row => (row.League, new PlaceReward((int)row.Place, (int)row.Place, row.Bundle)))),
    };

    public static CompetitionRules Of(GameSettings settings, LadderDescriptor it) => new()
    {
        Key = it.LadderKey,
        FirstRound = (int)LadderStage.Active,
        Finished = (int)LadderStage.Finished,
        Duration = it.GetLadderTournamentDuration(),
        StageAt = (begin, now) => (int)it.GetLadderTournamentStage(begin, now),
        DelayOf = stage => it.GetLadderStageDelay((LadderStage)stage, default, default),
        Tasks = settings.LadderTasks.FindAll(task => it.TaskKeyList.Contains(task.TaskKey)),
        Milestones = ByLeague(settings.LadderMilestones, it.MilestoneGroup),
        Rewards = ByLeague(settings.LadderRewards.Where(row => row.RewardGroup == it.RewardGroup)
            .Select(row => (row.League, new PlaceReward(row.PlaceFrom, row.PlaceTo, row.Bundle)))),
    };

    static ILookup<LeagueType, CompetitionMilestone> ByLeague<T>(IEnumerable<MilestoneDescriptor<T>> rows, int group) where T : struct, Enum =>
        rows.Where(row => row.MilestoneGroup == group).OrderBy(row => row.Milestone)
            .ToLookup(row => row.League, row => new CompetitionMilestone(Convert.ToInt32(row.Milestone), row.Points, row.Bundle));

    static ILookup<LeagueType, PlaceReward> ByLeague(IEnumerable<(LeagueType League, PlaceReward Reward)> rows) =>
        rows.OrderBy(row => row.Reward.PlaceFrom).ToLookup(row => row.League, row => row.Reward);
}
