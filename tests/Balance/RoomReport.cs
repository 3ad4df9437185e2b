/*
 * Plays one drawing in its different levels, as soon as the report is made, and sums the results
 * up in one line that is marked when too few runs are won, too much health is lost or a fault
 * turned up.
 */
using Simulation;

namespace Balance;

/// <summary>A drawing played several times, spread over all the missions that use it.</summary>
sealed class RoomReport(PlayableContent content, string room, List<GameLevel> uses, int count)
{
    const double LeastCleared = 0.95, MostHealthLost = 0.45;

    /// <summary>
    /// Integer division spreads the runs evenly: 8 runs over 3 levels take 0, 0, 0, 1, 1, 1, 2, 2,
    /// and 4 runs over 10 levels take 0, 2, 5, 7.
    /// </summary>
    readonly List<LevelResult> results = Cores.Map(Enumerable.Range(0, count), run => LevelReport.Play(content, uses[run * uses.Count / count], run));

    public double HealthLost => results.Average(result => result.HealthLost);
    public bool IsFine => Cleared >= LeastCleared && HealthLost <= MostHealthLost && !Faults.Any();

    double Cleared => results.Count(result => result.IsWon) / (double)results.Count;
    IEnumerable<string> Faults => results.SelectMany(result => result.Faults).Distinct();

    public string Line() =>
        $"{room,-22} {uses.Count,2} levels, {Cleared,4:0%} cleared in {results.Average(result => result.Seconds),2:0} s, {HealthLost,3:0%} of the health lost: "
        + string.Join("; ", Faults.Prepend(Tally.Shares(results.SelectMany(result => result.Wounds)))) + (IsFine ? "" : "   <-- OFF");
}
