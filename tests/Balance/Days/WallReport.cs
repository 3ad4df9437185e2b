using ContentBuilder.Campaign;
using Kalvo.Engine.Descriptions.Chapters;
using Simulation;

namespace Balance.Days;

/// <summary>
/// Whether players who never dodge get on steadily: they lose often, but no mission is to hold them up much longer than those around it. How often
/// one loses in a row is mostly luck, so new accounts are played until it can't decide any more.
/// </summary>
sealed class WallReport
{
    /// <summary>So many missions on either side are compared.</summary>
    const int Neighbours = 2;

    /// <summary>A mission that is still in doubt after so many rounds is at the edge, and that is near enough.</summary>
    const int MostRounds = 4;

    readonly List<MissionNumber> missions;
    readonly List<Career> careers = [];

    /// <param name="players">The accounts of a round.</param>
    public WallReport(PlayableContent content, int players)
    {
        missions = [.. content.Build.Campaign.Missions.Where(plan => plan.Type == MissionType.Mission).Select(plan => plan.Number)];
        do
        {
            var seeds = Enumerable.Range(careers.Count + 1, players);
            careers.AddRange(Career.PlayAll(
                content, seeds.Select(seed => new Career(content, visits: 2, seed) { Attention = Attention.Careless, MostDays = 30 })));
        }
        while (Enumerable.Range(0, missions.Count).Any(IsInDoubt) && careers.Count < MostRounds * players);
    }

    public bool IsFine => !Enumerable.Range(0, missions.Count).Any(IsWall);

    public IEnumerable<string> Lines() =>
    [
        $"{careers.Count} players who never dodge need so many tries, and the unluckiest of them:",
        .. missions.Select((mission, index) =>
        {
            var (average, most) = (careers.Average(career => Tries(career, index)), careers.Max(career => Tries(career, index)));
            return $"  {mission,-4} {average,4:0.0} {most,3}{(IsWall(index) ? "   <-- OFF" : "")}";
        }),
    ];

    bool IsWall(int index) => Excess(index) is var (mean, luck) && mean > luck;
    bool IsInDoubt(int index) => Excess(index) is var (mean, luck) && mean > 0 && mean <= luck;

    /// <summary>By how many tries a mission is beyond what is allowed beside its neighbours, and two standard errors of that.</summary>
    (double Mean, double Luck) Excess(int index)
    {
        var around = Enumerable.Range(0, missions.Count).Where(other => other != index && Math.Abs(other - index) <= Neighbours).ToList();
        var excesses = careers.ConvertAll(career => Tries(career, index) - 3 - (2 * around.Average(other => Tries(career, other))));
        var mean = excesses.Average();
        return (mean, 2 * Math.Sqrt(excesses.Sum(excess => Math.Pow(excess - mean, 2)) / excesses.Count / (excesses.Count - 1)));
    }

    int Tries(Career career, int index) => career.Tries.GetValueOrDefault(missions[index])?.Count ?? 0;
}
