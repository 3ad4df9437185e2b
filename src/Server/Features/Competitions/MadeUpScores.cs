namespace Server.Features.Competitions;

/// <summary>
/// The points of made-up players. The draw gives each a target for every round; on the way there it plays a few battles in a row, several times a day, at
/// times that follow from its id. Nothing is stored or run for that, so its points depend neither on who asks nor on when the server ran.
/// </summary>
static class MadeUpScores
{
    const int BattlesInARow = 3;
    const double LeastBattlesADay = 2, MostBattlesADay = 17.5;

    static readonly TimeSpan BattleLength = TimeSpan.FromMinutes(5);

    /// <summary>What a battle of the middle of the campaign counts: a little less than a won one.</summary>
    static readonly Dictionary<CompetitionTaskType, double> UsualBattle = new()
    {
        [CompetitionTaskType.FinishedCampaignBattles] = 1,
        [CompetitionTaskType.KilledMonsters] = 50,
        [CompetitionTaskType.KilledBosses] = 0.35,
        [CompetitionTaskType.CompletedLevels] = 8,
        [CompetitionTaskType.SpinRoulettes] = 1,
        [CompetitionTaskType.XpEarned] = 190,
    };

    /// <summary>
    /// What an opponent earns in a round, from the laziest (0) to the keenest (1): the middle one plays nine battles a day, and none plays twenty.
    /// </summary>
    public static long Target(Edition edition, int stage, double zeal, ObjectId side)
    {
        var form = 0.88 + 0.24 * RandomOf(edition, stage, side).NextDouble();
        var battlesADay = form * double.Lerp(LeastBattlesADay, MostBattlesADay, Math.Pow(zeal, 1.15));
        return (long)(battlesADay * (edition.EndOf(stage) - edition.StartOf(stage)).TotalDays * PointsOfBattle(edition));
    }

    /// <summary>From 0.5 to 1.5: how much a clan's member does, compared with the others.</summary>
    public static double Share(Edition edition, int stage, ObjectId member) => 0.5 + RandomOf(edition, stage, member).NextDouble();

    /// <summary>How much of its target a player has by now.</summary>
    public static Score At(DateTime now, Edition edition, int stage, ObjectId player, long target)
    {
        var random = RandomOf(edition, stage, player);
        var (start, end) = (edition.StartOf(stage), edition.EndOf(stage));
        var battles = Math.Max((int)(target / PointsOfBattle(edition)), 1);
        var between = (end - start) / Math.Ceiling((double)battles / BattlesInARow);

        var all = 0.0;
        var played = 0.0;
        var reached = default(DateTime);
        var time = start;
        for (var battle = 0; battle < battles; battle++)
        {
            time = battle % BattlesInARow == 0 ? start + between * (battle / BattlesInARow + random.NextDouble()) : time + BattleLength;
            if (time > end)
                time = end;

            var weight = 0.6 + 0.8 * random.NextDouble();
            all += weight;
            if (time > now)
                continue;

            played += weight;
            reached = time;
        }

        return new((long)Math.Round(target * played / all), reached);
    }

    static double PointsOfBattle(Edition edition) =>
        Math.Max(edition.Rules.Tasks.Sum(task => UsualBattle.GetValueOrDefault(task.Type) / edition.Competition.UnitOf(task) * task.Points), 1);

    static Random RandomOf(Edition edition, int stage, ObjectId id) => new($"{edition.Id}{id}".Aggregate(stage, (seed, digit) => seed * 31 + digit));
}
