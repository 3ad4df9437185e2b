using Server.Players;
using Settings.Game.Entity;

namespace Server.Features.Competitions;

/// <summary>Points that a player has earned, kept until the client fetches them for its analytics.</summary>
/// <param name="Own">The player's points so far.</param>
/// <param name="OfSide">Those of the player's clan.</param>
sealed record ScoreEvent(
    CompetitionType Type, DateTime Time, ObjectId Edition, LeagueType League, int Stage, CompetitionTaskType Task, long Points,
    long ClanNumber, PointTotals Own, PointTotals OfSide);

sealed record PointTotals(long InStage, long InAll);

/// <summary>Turns what real players do into points in every competition in which they play just now.</summary>
static class Scoring
{
    const int MaxKeptEvents = 100, ChaptersWithTasks = 10;

    /// <summary>For a task that also exists for each chapter or rarity, <paramref name="variant"/> says which, from 1.</summary>
    public static void Score(this Player player, CompetitionTaskType task, int amount, int variant = 0)
    {
        if (amount <= 0)
            return;

        foreach (var competition in player.Work.Context.Competitions)
        {
            if (competition.EditionAt(player.Now) is not { } edition)
                continue;

            var rows = edition.Rules.Tasks.Where(row => row.Type == task || row.Type == task + variant).ToList();
            if (rows.Count == 0 || Participation.Find(player, competition.Type) is not { } participation || !Scores(participation))
                continue;

            foreach (var row in rows)
                Add(player, participation, row, amount);
        }
    }

    public static void ScoreBattle(this Player player, CampaignMissionDescriptor mission, int levels, BattleStatisticsDto statistics, bool withBuddy)
    {
        // A battle beside a clanmate is a battle of the campaign too.
        player.Score(CompetitionTaskType.FinishedCampaignBattles, 1);
        player.Score(CompetitionTaskType.FinishedSnapshotBattles, withBuddy ? 1 : 0);
        player.Score(CompetitionTaskType.SpinRoulettes, statistics.SpinRoulettes);

        (CompetitionTaskType Task, int Amount)[] byChapter =
        [
            (CompetitionTaskType.KilledMonsters, statistics.KilledMonsters),
            (CompetitionTaskType.KilledBosses, statistics.KilledBosses),
            (CompetitionTaskType.CompletedLevels, levels),
            (CompetitionTaskType.PoisonedMonsters, statistics.Poisoned),
            (CompetitionTaskType.IgnitedMonsters, statistics.Ignited),
            (CompetitionTaskType.FrozenMonsters, statistics.Frozen),
            (CompetitionTaskType.DealDamage, statistics.TotalDamage),
            (withBuddy ? CompetitionTaskType.SnapshotMissionCompleted : CompetitionTaskType.CampaignMissionCompleted, levels == mission.NumberOfLevels ? 1 : 0),
        ];
        foreach (var (task, amount) in byChapter)
            player.Score(task, amount, mission.Chapter <= ChaptersWithTasks ? mission.Chapter : 0);
    }

    public static Score ReadScore(this UnitOfWork work, Edition edition, ObjectId character, int stage) => Competitions.Score.Sum(work.Database.ReadAll(
        "SELECT points, reached FROM competition_points WHERE edition = $1 AND character = $2 AND stage = $3 AND points > 0",
        row => new Score(row.Number(0), row.Time(1)), edition.Id, character, stage));

    /// <summary>Hands the events out once.</summary>
    public static List<ScoreEvent> TakeScoreEvents(this Player player, CompetitionType type)
    {
        var events = player.State.ScoreEvents.FindAll(it => it.Type == type);
        player.State.ScoreEvents.RemoveAll(it => it.Type == type);
        return events;
    }

    static bool Scores(Participation it) => it is { Clan: not null, Stage: Qualification.Stage }
        ? !it.IsNewClanMember
        : it.Entrant is not null && it.Tournament!.Plays(it.Side!.Id, it.Stage);

    /// <summary>The amount is kept with the points, so that 300 gold twice make one completion of "spend 500".</summary>
    static void Add(Player player, Participation participation, CompetitionTaskDescriptor task, int amount)
    {
        const string addAmount = """
            INSERT INTO competition_points (edition, character, stage, task, type, amount, points, reached) VALUES ($1, $2, $3, $4, $5, $6, 0, 0)
            ON CONFLICT DO UPDATE SET amount = amount + $6 RETURNING amount
            """;
        const string addPoints =
            "UPDATE competition_points SET points = points + $5, reached = $6 WHERE edition = $1 AND character = $2 AND stage = $3 AND task = $4";

        var edition = participation.Edition;
        var stage = participation.Stage;
        var database = player.Work.Database;
        var unit = edition.Competition.UnitOf(task);
        var total = (long)database.Read(addAmount, edition.Id, player.Id, stage, task.TaskKey, edition.Competition.Type, amount)!;
        var points = (total / unit - (total - amount) / unit) * task.Points;
        if (points == 0)
            return;

        database.Write(addPoints, edition.Id, player.Id, stage, task.TaskKey, points, player.Now);
        Announce(player, participation, task, points);
    }

    static void Announce(Player player, Participation participation, CompetitionTaskDescriptor task, long points)
    {
        var edition = participation.Edition;
        var stage = participation.Stage;
        var clan = participation.Clan;
        var own = Totals(Enumerable.Range(0, stage + 1).Select(it => (it, player.Work.ReadScore(edition, player.Id, it).Points)));
        var ofSide = clan is null ? own
            : participation.Side is null ? Totals([(stage, clan.Apply(edition).QualificationPoints)])
            : Totals(participation.PointsOf(participation.Side));

        var events = player.State.ScoreEvents;
        events.Add(new(edition.Competition.Type, player.Now, edition.Id, participation.League, stage, task.Type, points, clan?.State.Number ?? 0, own, ofSide));
        if (events.Count > MaxKeptEvents)
            events.RemoveAt(0);

        var hasPassed = participation.Tournament?.Milestones.Any(it => it.Points <= ofSide.InStage && it.Points > ofSide.InStage - points) == true;
        var news = edition.Competition.Flags(hasPassed ? NotifyFlags.CvcUpdate | NotifyFlags.CvcMilestonePassed : NotifyFlags.CvcUpdate);
        player.Notify(news | edition.Competition.Flags(NotifyFlags.CvcAnalytics));
        clan?.Notify(news);

        PointTotals Totals(IEnumerable<(int Stage, long Points)> stages) =>
            stages.Aggregate(new PointTotals(0, 0), (sum, row) => new(row.Stage == stage ? row.Points : sum.InStage, sum.InAll + row.Points));
    }
}
