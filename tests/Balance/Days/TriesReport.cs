using ContentBuilder.Campaign;
using Kalvo.Engine.Descriptions.Chapters;
using Simulation;

namespace Balance.Days;

/// <summary>Whether a lost battle helps: between two tries a player spends what the lost one has brought.</summary>
sealed class TriesReport
{
    const int Tries = 3;

    /// <summary>How much better the chance at a chapter's boss must be at the third try than at the first, though the simulated hero learns nothing.</summary>
    const double LeastGain = 0.05;

    /// <summary>Few players need a third try, so each of them fights this often with what he had at each.</summary>
    const int Repeats = 10;

    readonly PlayableContent content;
    readonly List<Career> careers;

    /// <summary>The chances at each try of the players who lost twice to a boss; empty when nobody did.</summary>
    readonly List<double> bossChances;

    public TriesReport(PlayableContent content, List<Career> careers)
    {
        this.content = content;
        this.careers = careers;
        var losers =
            from boss in content.BossMissions
            from career in careers
            let tries = career.Tries.GetValueOrDefault(boss.Number)
            where tries?.Count >= Tries
            select (Mission: content.MissionOf(boss), Tries: tries);
        bossChances = losers.Any() ? [.. Enumerable.Range(0, Tries).Select(index => losers.Average(loser => Chance(loser.Mission, loser.Tries[index])))] : [];
    }

    public bool IsFine => bossChances.Count == 0 || bossChances[^1] >= bossChances[0] + LeastGain;

    public IEnumerable<string> Lines()
    {
        yield return "Won at the first, the second and the third try, of those who came to it:";
        foreach (var plan in content.Build.Campaign.Missions)
            yield return $"  {plan.Number,-4} {string.Join("  ", Enumerable.Range(1, Tries).Select(number => Share(plan, number)))}";

        var chances = string.Join(", ", bossChances.Select(chance => $"{chance:0%}"));
        yield return $"Whoever lost to a chapter's boss twice had these chances: {chances}{(IsFine ? "" : "   <-- OFF")}";
        yield return "";
    }

    double Chance(MissionDescription mission, Arrival arrival) => Cores
        .Map(Enumerable.Range(1, Repeats), seed => new MissionRun(content, mission, arrival.Hero, seed) { Attention = Attention.Average }.Play())
        .Average(run => run.IsWon ? 1.0 : 0.0);

    string Share(MissionPlan plan, int number)
    {
        var came = careers.FindAll(career => career.Tries.GetValueOrDefault(plan.Number)?.Count >= number);
        var won = came.Count(career => career.HasWon(plan.Number) && career.Tries[plan.Number].Count == number);
        return $"{won,2} of {came.Count,-2}";
    }
}
