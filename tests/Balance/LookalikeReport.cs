using ContentBuilder.Campaign;
using Simulation;

namespace Balance;

/// <summary>In how many battles with several monsters of a kind two of them looked like one for more than two seconds.</summary>
sealed class LookalikeReport
{
    const double MostMerged = 0.1;

    readonly PlayableContent content;
    readonly List<(MissionPlan Plan, List<LevelResult> Battles)> missions;

    public LookalikeReport(PlayableContent content, IEnumerable<MissionPlan> plans, int count)
    {
        this.content = content;
        missions = [.. plans.Select(plan => (plan, Play(plan, count)))];
    }

    public bool IsFine => ShareOf(missions.SelectMany(mission => mission.Battles)) <= MostMerged;

    public IEnumerable<string> Lines() => missions
        .OrderByDescending(mission => ShareOf(mission.Battles))
        .Select(mission => Line($"{mission.Plan.Number}", mission.Battles))
        .Append(Line("all", [.. missions.SelectMany(mission => mission.Battles)]) + (IsFine ? "" : "   <-- OFF"));

    string Line(string name, List<LevelResult> battles) =>
        $"{name,-10} {ShareOf(battles),4:0%} of {battles.Count}: {Tally.Counts(battles.SelectMany(battle => battle.Merged).Select(content.NameOf))}";

    static double ShareOf(IEnumerable<LevelResult> battles) => battles.Select(battle => battle.Merged.Count > 0 ? 1.0 : 0.0).DefaultIfEmpty().Average();

    List<LevelResult> Play(MissionPlan plan, int count)
    {
        var mission = content.MissionOf(plan);
        var runs = Cores.Map(Enumerable.Range(1, count), seed =>
            new MissionRun(content, mission, content.HeroOf(mission), seed) { Attention = Attention.Average }.Play());
        return [.. runs.SelectMany(run => run.Levels).Where(battle => battle.HasSeveral)];
    }
}
