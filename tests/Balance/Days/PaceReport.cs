namespace Balance.Days;

/// <summary>How far players with the same number of battles a day get, and whether the campaign lasts as long as it should.</summary>
sealed class PaceReport(List<Career> careers, int firstDay, int lastDay)
{
    const int LastChapter = 3;

    public List<Career> Careers => careers;
    public bool IsFine => EmptyDays == 0 && IsInTime;

    int EmptyDays => careers.Sum(career => career.Days.Count(day => day.FirstWins.Count == 0 && day.GearSteps == 0));

    /// <summary>The middle player counts: one has more luck with his finds than another.</summary>
    bool IsInTime => Ends(LastChapter)[careers.Count / 2] is { } end && end.Day >= firstDay && end.Day <= lastDay;

    public IEnumerable<string> Lines()
    {
        yield return $"{careers[0].Visits * Career.BattlesPerVisit} battles a day";
        for (var chapter = 1; chapter <= LastChapter; chapter++)
        {
            var ends = Ends(chapter);
            yield return $"  chapter {chapter} falls on day {string.Join(' ', ends.Select(end => $"{end?.Day.ToString() ?? "never"}"))}"
                + (chapter < LastChapter ? "" : $" (aim: {firstDay} to {lastDay}){(IsInTime ? "" : "   <-- OFF")}");
            if (ends[ends.Count / 2] is { } middle)
                yield return $"    level {middle.Level}, {middle.BattleGold} gold from battles, {middle.Gear}";
        }

        yield return $"  {EmptyDays} days without a mission won or a step in gear{(EmptyDays == 0 ? "" : "   <-- OFF")}";
        yield return "  The slowest player:";
        foreach (var day in careers.MaxBy(career => career.Days.Count)!.Days)
            yield return $"  day {day.Number}: {day.Battles} battles, won [{string.Join(' ', day.FirstWins)}], {day.GearSteps} steps in gear, level {day.Level}"
                + $"\n    {day.Gear}";
        yield return "";
    }

    /// <summary>When each player finished the chapter, the quickest first; null for those who never did.</summary>
    List<ChapterEnd?> Ends(int chapter) =>
        [.. careers.Select(career => career.ChapterEnds.GetValueOrDefault(chapter)).OrderBy(end => end?.Day ?? int.MaxValue)];
}
