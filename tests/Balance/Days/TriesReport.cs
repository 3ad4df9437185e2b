using ContentBuilder.Campaign;
using Kalvo.Engine.Descriptions.Chapters;
using Simulation;

namespace Balance.Days;

/// <summary>Whether a lost battle helps: between two tries a player spends what the lost one has brought.</summary>
sealed class TriesReport
{
    const int Tries = 3;

    /// <summary>By so much the third try at a chapter's boss is to be better than the first.</summary>
    const double LeastGain = 0.1;

    /// <summary>Only few players need a third try, so each of them fights this often with what he had at each.</summary>
    const int Repeats = 6;

    readonly PlayableContent content;
    readonly List<Career> careers;
    readonly List<double> bossChances;

    public TriesReport(PlayableContent content, List<Career> careers)
    {
        this.content = content;
        this.careers = careers;
        var bosses = content.Build.Campaign.Missions.Where(plan => plan.Type == MissionType.Mission).GroupBy(plan => plan.Number.Chapter).Select(chapter => chapter.Last());
        var stubborn =
            from boss in bosses
            from career in careers
            let tries = career.Tries.GetValueOrDefault(boss.Number)
            where tries?.Count >= Tries
            select (Mission: content.MissionOf(boss), Tries: tries);
        var battles =
            from player in stubborn
            from number in Enumerable.Range(0, Tries)
            from seed in Enumerable.Range(1, Repeats)
            select (Number: number, Run: new MissionRun(content, player.Mission, player.Tries[number].Hero, seed) { Attention = Attention.Average });
        bossChances =
        [
            .. Cores.Map(battles, battle => (battle.Number, battle.Run.Play().IsWon))
                .GroupBy(battle => battle.Number, battle => battle.IsWon ? 1.0 : 0.0)
                .Select(battles => battles.Average()),
        ];
    }

    public bool IsFine => bossChances.Count == 0 || bossChances[^1] >= bossChances[0] + LeastGain;

    public IEnumerable<string> Lines() =>
    [
        "Won at the first, the second and the third try, of those who came to it:",
        .. content.Build.Campaign.Missions.Select(plan => $"  {plan.Number,-4} {string.Join("  ", Enumerable.Range(1, Tries).Select(number => Share(plan, number)))}"),
        $"Whoever lost to a chapter's boss twice had these chances: {string.Join(", ", bossChances.Select(chance => $"{chance:0%}"))}{(IsFine ? "" : "   <-- OFF")}",
        "",
    ];

    string Share(MissionPlan plan, int number)
    {
        var came = careers.FindAll(career => career.Tries.GetValueOrDefault(plan.Number)?.Count >= number);
        var won = came.Count(career => career.HasWon(plan.Number) && career.Tries[plan.Number].Count == number);
        return $"{won,2} of {came.Count,-2}";
    }
}
