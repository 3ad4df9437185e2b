namespace Balance.Days;

/// <summary>
/// New accounts, day by day: average players with six and with twelve battles a day, and some who spend their crystals.
/// The server draws talents and chests by its own chance, so no two reports are alike.
/// </summary>
sealed class DaysReport
{
    readonly PlayableContent content;
    readonly List<PaceReport> paces;
    readonly TriesReport tries;
    readonly SpendingReport spending;

    /// <param name="players">As many as this for each pace, and half as many for each other kind.</param>
    public DaysReport(PlayableContent content, int players)
    {
        this.content = content;
        var seeds = Enumerable.Range(1, players).ToList();
        var few = seeds.Take((players + 1) / 2);
        var all = Career.PlayAll(content,
        [
            .. from seed in seeds from visits in new[] { 1, 2 } select new Career(content, visits, seed),
            .. from wish in SpendingReport.WishesIn(content) from seed in few select new Career(content, visits: 1, seed) { Wish = wish },
        ]);
        var careers = all.FindAll(career => career.Wish == null);
        paces =
        [
            new([.. careers.Where(career => career.Visits == 1)], firstDay: 7, lastDay: 10),
            new([.. careers.Where(career => career.Visits == 2)], firstDay: 5, lastDay: 8),
        ];
        tries = new TriesReport(content, careers);
        spending = new SpendingReport(content, all.Where(career => career.Wish != null));
    }

    public bool IsFine => paces.TrueForAll(pace => pace.IsFine) && tries.IsFine && spending.IsFine;

    public IEnumerable<string> Lines() => [.. paces.SelectMany(pace => pace.Lines()), .. tries.Lines(), .. spending.Lines(), .. Heroes()];

    /// <summary>For each mission, the gear of the middle player among those who came to it, ordered by damage times health.</summary>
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
