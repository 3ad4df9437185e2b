using ContentBuilder.Campaign;
using Kalvo.Engine.Descriptions.Chapters;
using Simulation;

namespace Balance;

/// <summary>
/// A mission played many times by the hero whom it is made for, beside what its author wants of it. The average player goes on until luck alone
/// can no longer decide whether his chance is near enough to the aim.
/// </summary>
sealed class MissionReport
{
    const double ChanceTolerance = 0.1, TimeTolerance = 0.2;

    /// <summary>A mission that is still in doubt after so many rounds is at the edge of the tolerance, and that is near enough.</summary>
    const int MostRounds = 10;

    readonly PlayableContent content;
    readonly MissionPlan plan;
    readonly List<MissionRun> runs = [], carefulRuns, carelessRuns;

    /// <param name="count">The runs of a round. The careful and the careless player have one round each.</param>
    public MissionReport(PlayableContent content, MissionPlan plan, int count)
    {
        this.content = content;
        this.plan = plan;
        do
            runs.AddRange(Play(count, Attention.Average, after: runs.Count));
        while (IsInDoubt && runs.Count < MostRounds * count);
        carefulRuns = Play(count, Attention.Careful);
        carelessRuns = Play(count, Attention.Careless);
    }

    /// <summary>The average player's chance to win.</summary>
    public double Chance => ChanceOf(runs);

    /// <summary>How long the runs took that were won, without the time in windows.</summary>
    public double Seconds => runs.Where(run => run.IsWon).Select(run => run.Levels.Sum(level => level.Seconds)).DefaultIfEmpty(double.NaN).Average();

    /// <summary>How far it is from the aim at least; above 1 it is outside of what is allowed.</summary>
    public double Miss => plan.Aim is { } aim
        ? Math.Max((Distance - Luck) / ChanceTolerance, double.IsNaN(Seconds) ? 0 : Math.Abs(Seconds / aim.Seconds - 1) / TimeTolerance)
        : 0;

    public bool IsFine => Miss <= 1 && !Faults.Any();

    double Distance => plan.Aim is { } aim ? Math.Abs(Chance - aim.FirstTry) : 0;

    /// <summary>Two standard errors of the chance. It counts one more won and one more lost run, since a hero who lost 50 times may still win.</summary>
    double Luck
    {
        get
        {
            var (won, all) = (runs.Count(run => run.IsWon) + 1, runs.Count + 2);
            return 2 * Math.Sqrt(won * (all - won) / Math.Pow(all, 3));
        }
    }

    bool IsInDoubt => plan.Aim != null && Math.Abs(Distance - ChanceTolerance) < Luck;

    IEnumerable<LevelResult> Levels => runs.SelectMany(run => run.Levels);

    IEnumerable<string> Faults => Levels.SelectMany(level => level.Faults.Select(fault => $"{content.RoomOf(level.Level)}: {fault}")).Distinct();

    public IEnumerable<string> Lines()
    {
        var standing = Levels.Sum(level => level.StandingTicks) / (double)Levels.Sum(level => level.FightTicks);
        yield return $"{plan.Number,-5} {Chance,4:0%} of {runs.Count,3} won (aim {plan.Aim?.FirstTry,4:0%}) in {Seconds,3:0} s (aim {plan.Aim?.Seconds,3}), "
            + $"{runs.Average(run => run.Levels.Sum(level => level.Wounds.Values.Sum())),4:0} damage taken, stands {standing:0%}, "
            + $"careful {ChanceOf(carefulRuns):0%}, careless {ChanceOf(carelessRuns):0%} won{(IsFine ? "" : "   <-- OFF")}";
        yield return $"    damage  {Tally.Shares(Levels.SelectMany(level => level.Wounds))}";
        if (Chance < 1)
            yield return $"    deaths  {Tally.Counts(Levels.Where(level => !level.IsWon).Select(level => level.LastAttacker!))}";
        yield return $"    perks   {runs.Average(run => run.Perks.Count):0.0} a run: "
            + Tally.Counts(runs.SelectMany(run => run.Perks).Select(perk => $"{perk}"));

        var bossFights = Levels.Where(level => level.IsWon && level.Level.Step.Category == ChapterStepCategory.Boss).ToList();
        if (bossFights.Count > 0)
            yield return $"    boss    {bossFights.Average(level => level.Seconds):0} s; beaten in "
                + Tally.Counts(bossFights.Select(level => $"phase {level.Roars + 1}:"));
        foreach (var fault in Faults)
            yield return $"    fault   {fault}";
    }

    static double ChanceOf(List<MissionRun> runs) => runs.Count(run => run.IsWon) / (double)runs.Count;

    List<MissionRun> Play(int count, Attention attention, int after = 0)
    {
        var mission = content.MissionOf(plan);
        var hero = content.HeroOf(mission);
        return Cores.Map(Enumerable.Range(after + 1, count), seed => new MissionRun(content, mission, hero, seed) { Attention = attention }.Play());
    }
}
