namespace Balance.Days;

/// <summary>
/// New accounts of average players, day by day, with six and with twelve battles a day. The server draws talents and chests by its own chance,
/// so no two reports are alike.
/// </summary>
sealed class DaysReport
{
    readonly PlayableContent content;
    readonly List<PaceReport> paces;
    readonly TriesReport tries;

    /// <param name="players">As many as this for each pace.</param>
    public DaysReport(PlayableContent content, int players)
    {
        this.content = content;
        var careers = Career.PlayAll(content, from seed in Enumerable.Range(1, players) from visits in new[] { 1, 2 } select new Career(content, visits, seed));
        paces =
        [
            new([.. careers.Where(career => career.Visits == 1)], firstDay: 7, lastDay: 10),
            new([.. careers.Where(career => career.Visits == 2)], firstDay: 5, lastDay: 8),
        ];
        tries = new TriesReport(content, careers);
    }

    public bool IsFine => paces.TrueForAll(pace => pace.IsFine) && tries.IsFine;

    public IEnumerable<string> Lines() => [.. paces.SelectMany(pace => pace.Lines()), .. tries.Lines(), .. Heroes()];

    /// <summary>For each mission the middling one of those who came to it, by damage times health.</summary>
    IEnumerable<string> Heroes() =>
    [
        "Rows for campaign/heroes.txt:",
        .. from plan in content.Build.Campaign.Missions
           let arrivals = paces.SelectMany(pace => pace.Careers).Select(career => career.Tries.GetValueOrDefault(plan.Number)?[0]).OfType<Arrival>().ToList()
           where arrivals.Count > 0
           let middle = arrivals.OrderBy(arrival => arrival.Hero.Damage * arrival.Hero.Health).ElementAt(arrivals.Count / 2)
           select $"  {plan.Number,-4} {middle.Gear}   # {middle.Hero.Damage} damage, {middle.Hero.Health} health",
    ];
}
