using ContentBuilder;

namespace Balance.Days;

/// <summary>Several new accounts played day by day. The server draws talents and chests by its own chance, so no two reports are alike.</summary>
sealed class DaysReport
{
    /// <summary>The day by which each chapter should have fallen.</summary>
    static readonly (int Chapter, int Day)[] deadlines = [(1, 2), (2, 4), (3, 8)];

    readonly PlayableContent content;
    readonly List<Career> careers;

    public DaysReport(PlayableContent content, int players)
    {
        this.content = content;
        var folder = Directory.CreateTempSubdirectory("tolvane-days-");
        try
        {
            GameDataWriter.Write(content.Build, folder.FullName);
            careers = Cores.Map(Enumerable.Range(1, players), seed => new Career(content, seed).Play(folder.FullName).GetAwaiter().GetResult());
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    public bool IsFine => EmptyDays == 0 && Array.TrueForAll(deadlines, IsMet);

    int EmptyDays => careers.Sum(career => career.Days.Count(day => day.FirstWins.Count == 0 && day.GearSteps == 0));

    public IEnumerable<string> Lines() =>
        [.. deadlines.SelectMany(Chapter), $"{EmptyDays} days without a mission won or a step in gear", .. Diary(), .. Heroes()];

    bool IsMet((int Chapter, int Day) deadline) => careers.TrueForAll(career => career.ChapterEnds.GetValueOrDefault(deadline.Chapter)?.Day <= deadline.Day);

    IEnumerable<string> Chapter((int Chapter, int Day) deadline)
    {
        var ends = careers.Select(career => career.ChapterEnds.GetValueOrDefault(deadline.Chapter)).OrderBy(end => end?.Day ?? int.MaxValue).ToList();
        yield return $"chapter {deadline.Chapter} falls on day {string.Join(' ', ends.Select(end => $"{end?.Day.ToString() ?? "never"}"))} "
            + $"(aim: by {deadline.Day}){(IsMet(deadline) ? "" : "   <-- OFF")}";
        if (ends[ends.Count / 2] is { } middle) yield return $"    level {middle.Level}, {middle.BattleGold} gold from battles, {middle.Gear}";
    }

    IEnumerable<string> Diary() =>
    [
        "\nThe slowest player:",
        .. careers.MaxBy(career => career.Days.Sum(day => day.Battles))!.Days.Select(day =>
            $"day {day.Number}: {day.Battles} battles, won [{string.Join(' ', day.FirstWins)}], {day.GearSteps} steps in gear, level {day.Level}"
            + $"\n    {day.Gear}"),
    ];

    /// <summary>For each mission the middling one of those who came to it, by damage times health.</summary>
    IEnumerable<string> Heroes() =>
    [
        "\nRows for campaign/heroes.txt:",
        .. from plan in content.Build.Campaign.Missions
           let arrivals = careers.Select(career => career.Arrivals.GetValueOrDefault(plan.Number)).OfType<Arrival>().ToList()
           where arrivals.Count > 0
           let middle = arrivals.OrderBy(arrival => arrival.Hero.Damage * arrival.Hero.Health).ElementAt(arrivals.Count / 2)
           select $"  {plan.Number,-4} {middle.Gear}   # {middle.Hero.Damage} damage, {middle.Hero.Health} health",
    ];
}
