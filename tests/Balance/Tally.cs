/*
 * Adds up amounts by name and writes the largest six as one line of text, which is empty when
 * there are no names.
 */
namespace Balance;

/// <summary>Short lists for reports, the largest first.</summary>
static class Tally
{
    const int Shown = 6;

    /// <summary>"leapling 3, plumdrop 1".</summary>
    public static string Counts(IEnumerable<string> names) => List(names.CountBy(name => name), count => $"{count}");

    /// <summary>"leapling 75%, plumdrop 25%".</summary>
    public static string Shares(IEnumerable<KeyValuePair<string, int>> amounts)
    {
        var sums = amounts.AggregateBy(pair => pair.Key, 0, (sum, pair) => sum + pair.Value).ToList();
        // The total includes names beyond the six shown, so the printed shares may add up to less
        // than 100%.
        var total = (double)sums.Sum(pair => pair.Value);
        return List(sums, sum => $"{sum / total:0%}");
    }

    static string List(IEnumerable<KeyValuePair<string, int>> rows, Func<int, string> show) =>
        string.Join(", ", rows.OrderByDescending(row => row.Value).Take(Shown).Select(row => $"{row.Key} {show(row.Value)}"));
}
