namespace Server.Players;

/// <summary>Draws one of several rows; null when there is none to draw.</summary>
static class RandomChoice
{
    public static T? Choose<T>(T[] rows) where T : class => rows.Length == 0 ? null : rows[Random.Shared.Next(rows.Length)];

    /// <summary>A row without weight is never drawn, unless all are without.</summary>
    public static T? Choose<T>(T[] rows, Func<T, double> weigh) where T : class
    {
        var weighted = Array.FindAll(rows, row => weigh(row) > 0);
        if (weighted.Length == 0)
            return Choose(rows);

        var left = Random.Shared.NextDouble() * weighted.Sum(weigh);
        return Array.Find(weighted, row => (left -= weigh(row)) < 0) ?? weighted[^1];
    }
}
