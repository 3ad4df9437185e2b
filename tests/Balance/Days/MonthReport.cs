using Settings.Game;
using Shared.Types.Enums;

namespace Balance.Days;

/// <summary>Whether new players who come daily for six battles fulfil every weekly quest and the monthly one, in the shortest month there is.</summary>
sealed class MonthReport
{
    const int DaysOfWeek = 7, DaysOfMonth = 28;

    readonly GameSettings settings;
    readonly List<Career> careers;

    public MonthReport(PlayableContent content, int players)
    {
        settings = content.Build.Settings.Document;
        careers = Career.PlayAll(content, Enumerable.Range(1, players).Select(seed => new Career(content, visits: 1, seed) { LeastDays = DaysOfMonth }));
    }

    public bool IsFine => !Missed(QuestType.Weekly, DaysOfWeek).Concat(Missed(QuestType.Monthly, DaysOfMonth)).Any();

    public IEnumerable<string> Lines() =>
    [
        "Quests fulfilled by each player:",
        .. from type in new[] { QuestType.Daily, QuestType.Weekly, QuestType.Monthly }
           select $"  {type,-8} {string.Join(' ', careers.Select(career => career.Lobby.Fulfilled.GetValueOrDefault(type)))}",
        .. Missed(QuestType.Weekly, DaysOfWeek),
        .. Missed(QuestType.Monthly, DaysOfMonth),
    ];

    /// <summary>The tasks that were not done on the last day of their quest.</summary>
    IEnumerable<string> Missed(QuestType type, int length) =>
        from career in careers
        from day in career.Days
        where day.Number % length == 0
        from task in day.Quests.Single(quest => quest.Type == type).Tasks
        let wanted = settings.Tasks.Single(row => row.TaskId == task.TaskId)
        where task.Count < wanted.Count
        select $"  {type}, day {day.Number}: {wanted.Type} stopped at {task.Count} of {wanted.Count}   <-- OFF";
}
