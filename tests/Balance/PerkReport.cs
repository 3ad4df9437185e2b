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

    readonly List<(PlayerPassiveAbility Perk, List<double> Chances)> rows;

    /// <param name="count">The battles in each chapter.</param>
    public PerkReport(PlayableContent content, IEnumerable<PlayerPassiveAbility> perks, int count)
    {
        var missions = content.Build.Campaign.Missions
            .Where(plan => plan.Type == MissionType.Mission)
            .GroupBy(plan => plan.Number.Chapter, (_, plans) => content.MissionOf(plans.Last()))
            .ToList();
        var battles =
            from perk in perks.Prepend(PlayerPassiveAbility.Undefined)
            from mission in missions
            from seed in Enumerable.Range(1, count)
            select (Perk: perk, Mission: mission, Seed: seed);
        rows =
        [
            .. Cores.Map(battles, battle =>
                {
                    var run = new MissionRun(content, battle.Mission, content.HeroOf(battle.Mission), battle.Seed, battle.Perk) { Attention = Attention.Average };
                    return (battle.Perk, battle.Mission, run.Play().IsWon);
                })
                .GroupBy(battle => battle.Perk)
                .Select(ofPerk => (ofPerk.Key, ofPerk.GroupBy(battle => battle.Mission, battle => battle.IsWon ? 1.0 : 0.0).Select(wins => wins.Average()).ToList())),
        ];
    }

    public bool IsFine => rows.Skip(1).All(row => IsInRange(row.Chances));

    public IEnumerable<string> Lines() => rows.OrderByDescending(row => row.Chances.Average()).Select(row =>
        $"{(row == rows[0] ? "none" : $"{row.Perk}"),-24} {row.Chances.Average(),4:0%}  ({string.Join(' ', row.Chances.Select(chance => $"{chance,4:0%}"))})"
        + (row == rows[0] || IsInRange(row.Chances) ? "" : "   <-- OFF"));

    bool IsInRange(List<double> chances) => chances.Average() - rows[0].Chances.Average() is >= LeastGain and <= MostGain;
}
