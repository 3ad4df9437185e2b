using Balance;
using ContentBuilder.Campaign;
using Simulation;

namespace ContentBuilder.Tests;

/// <summary>The simulated hero in the shipped campaign. How hard each mission is takes more runs than a test has time for: see tests/Balance.</summary>
public sealed class MissionTests : IDisposable
{
    readonly PlayableContent content = new(Shipped.Game.Build);

    [Fact]
    public void Every_level_is_cleared_in_time_and_no_enemy_is_idle_or_wedged()
    {
        var results = LevelReport.Play(content);

        Assert.Equal(Shipped.Game.Build.Campaign.Levels.Count, results.Count);
        var failures = results.Where(result => !LevelReport.IsFine(result)).Select(result => LevelReport.Line(content, result)).ToList();
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }

    [Fact]
    public void A_new_player_wins_the_tutorials_and_the_first_missions_from_end_to_end()
    {
        var runs = Cores.Map(content.Plans.Take(5), plan => Play(plan, Attention.Careful));

        Assert.All(runs, run => Assert.True(run.IsWon, LevelReport.Line(content, run.Levels[^1])));
    }

    [Fact]
    public void From_the_fourth_mission_on_a_hero_who_never_dodges_loses_most_battles()
    {
        var plans = content.Build.Campaign.Missions.Skip(3).ToList();

        var runs = Cores.Map(plans, plan => Play(plan, Attention.Careless));

        var won = plans.Where((_, index) => runs[index].IsWon).Select(plan => plan.Number).ToList();
        Assert.True(won.Count < plans.Count / 2, $"He wins {string.Join(", ", won)}.");
    }

    MissionRun Play(MissionPlan plan, Attention attention)
    {
        var mission = content.MissionOf(plan);
        return new MissionRun(content, mission, content.HeroOf(mission), seed: 1) { Attention = attention }.Play();
    }

    public void Dispose() => content.Dispose();
}
