using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Simulation;

namespace Balance;

/// <summary>
/// What each perk is worth: the average player's chance in the last mission of each chapter when it is his first, beside that of one who begins
/// without any. All are played in all chapters, also before they are offered there, so that they can be compared.
/// </summary>
sealed class PerkReport
{
    /// <summary>No perk is a blank, and none wins by itself.</summary>
    const double LeastGain = 0.05, MostGain = 0.4;

    readonly PlayableContent content;
    readonly int count;
    readonly double chanceWithout;
    readonly List<(string Name, double[] Chances)> rows;

    /// <param name="count">The battles in each chapter.</param>
    public PerkReport(PlayableContent content, IEnumerable<PlayerPassiveAbility> perks, int count)
    {
        this.content = content;
        this.count = count;
        var without = ChancesWith(PlayerPassiveAbility.Undefined);
        chanceWithout = without.Average();
        rows = [("none", without), .. perks.Select(perk => ($"{perk}", ChancesWith(perk)))];
    }

    public bool IsFine => rows.Skip(1).All(row => IsInRange(row.Chances));

    public IEnumerable<string> Lines() =>
        from row in rows
        orderby row.Chances.Average() descending
        let mark = row == rows[0] || IsInRange(row.Chances) ? "" : "   <-- OFF"
        select $"{row.Name,-24} {row.Chances.Average(),4:0%}  ({string.Join(' ', row.Chances.Select(chance => $"{chance,4:0%}"))}){mark}";

    bool IsInRange(double[] chances) => chances.Average() - chanceWithout is >= LeastGain and <= MostGain;

    double[] ChancesWith(PlayerPassiveAbility perk) => [.. content.BossMissions.Select(plan => ChanceIn(content.MissionOf(plan), perk))];

    double ChanceIn(MissionDescription mission, PlayerPassiveAbility perk) => Cores
        .Map(Enumerable.Range(1, count), seed => new MissionRun(content, mission, content.HeroOf(mission), seed, perk) { Attention = Attention.Average }.Play())
        .Average(run => run.IsWon ? 1.0 : 0.0);
}
