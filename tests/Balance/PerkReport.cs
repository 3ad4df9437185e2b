using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Simulation;

namespace Balance;

/// <summary>
/// What each perk is worth: the average player's chance to win when he begins with it, compared with his chance when he begins without any. He plays
/// the last two missions of each chapter, one against crowds and one with a boss. Each perk is played in all chapters, also in those that don't offer
/// it yet, so that all can be compared.
/// </summary>
sealed class PerkReport
{
    /// <summary>Each perk that a player can choose must help, and none may win by itself. One that only a wheel gives is no choice.</summary>
    const double LeastGain = 0.05, MostGain = 0.4;

    readonly PlayableContent content;
    readonly int count;
    readonly double chanceWithout;
    readonly List<(PlayerPassiveAbility Perk, double[] Chances)> rows;

    /// <param name="count">The battles in each mission.</param>
    public PerkReport(PlayableContent content, IEnumerable<PlayerPassiveAbility> perks, int count)
    {
        this.content = content;
        this.count = count;
        var without = ChancesWith(PlayerPassiveAbility.Undefined);
        chanceWithout = without.Average();
        rows = [(PlayerPassiveAbility.Undefined, without), .. perks.Select(perk => (perk, ChancesWith(perk)))];
    }

    public bool IsFine => rows.TrueForAll(IsInRange);

    public IEnumerable<string> Lines() =>
        from row in rows
        orderby row.Chances.Average() descending
        let name = row.Perk == PlayerPassiveAbility.Undefined ? "none" : $"{row.Perk}"
        let mark = IsInRange(row) ? "" : "   <-- OFF"
        select $"{name,-24} {row.Chances.Average(),4:0%}  ({string.Join(' ', row.Chances.Select(chance => $"{chance,4:0%}"))}){mark}";

    bool IsInRange((PlayerPassiveAbility Perk, double[] Chances) row) =>
        row.Chances.Average() - chanceWithout is >= LeastGain and <= MostGain
        || !content.Battle.Abilities.Any(ability => ability.Ability == row.Perk && (ability.LevelUp || ability.Angel));

    double[] ChancesWith(PlayerPassiveAbility perk) => [.. content.LastMissions(2).Select(plan => ChanceIn(content.MissionOf(plan), perk))];

    double ChanceIn(MissionDescription mission, PlayerPassiveAbility perk) => Cores
        .Map(Enumerable.Range(1, count), seed => new MissionRun(content, mission, content.HeroOf(mission), seed, perk) { Attention = Attention.Average }.Play())
        .Average(run => run.IsWon ? 1.0 : 0.0);
}
