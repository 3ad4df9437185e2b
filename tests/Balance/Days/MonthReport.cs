using Shared.Types.Enums;

namespace Balance.Days;

/// <summary>Whether new players who come daily for six battles fulfil the quests of a month, the shortest there is.</summary>
sealed class MonthReport
{
    const int DaysOfMonth = 28;

    readonly PlayableContent content;
    readonly List<Career> careers;

    public MonthReport(PlayableContent content, int players)
    {
        this.content = content;
        careers = Career.PlayAll(content, Enumerable.Range(1, players).Select(seed => new Career(content, visits: 1, seed, DaysOfMonth)));
    }

    public bool IsFine => careers.TrueForAll(career => career.Lobby.Fulfilled.GetValueOrDefault(QuestType.Monthly) > 0);

    public IEnumerable<string> Lines()
    {
        yield return "Quests fulfilled by each player:";
        foreach (var type in new[] { QuestType.Daily, QuestType.Weekly, QuestType.Monthly })
            yield return $"  {type,-8} {string.Join(' ', careers.Select(career => career.Lobby.Fulfilled.GetValueOrDefault(type)))}";

        var settings = content.Build.Settings.Document;
        var lacking =
            from career in careers
            from task in career.Lobby.Character.QuestsData.Quests.Single(quest => quest.Type == QuestType.Monthly).Tasks
            let wanted = settings.Tasks.Single(row => row.TaskId == task.TaskId)
            where task.Count < wanted.Count
            select $"  {wanted.Type} stopped at {task.Count} of {wanted.Count}";
        foreach (var line in lacking)
            yield return line;
    }
}
