using Settings.Game.Entity;

namespace Server.Players;

/// <summary>Resets quests and online-time rewards when the player's day turns.</summary>
static class DailyResets
{
    /// <summary>Daily quests turn every day, weekly ones on Monday, monthly ones on the first.</summary>
    public static void RenewQuests(this Player player)
    {
        var data = player.Character.QuestsData;
        if (player.Now < data.NextQuestUpdateTimeUtc)
            return;

        var last = player.LeaveDay();
        player.BeginDay();
        last.Quests = data.Quests.FindAll(
            quest => quest.Type == QuestType.Daily || PeriodBegin(quest.Type, last.Date) != PeriodBegin(quest.Type, player.State.Today));
        player.SendLeftovers(last.Quests);
        var running = data.Quests.Except(last.Quests).ToList();
        data.Quests = [.. player.Settings.Quests.Select(row => QuestOf(player, row, running.Find(quest => quest.DescriptorId == row.Id)))];
        data.NextQuestUpdateTimeUtc = player.NextQuestTurn(data.NextQuestUpdateTimeUtc);
        player.Notify(NotifyFlags.QuestsUpdated);
    }

    public static void RenewOnlineRewards(this Player player)
    {
        if (player.Now < player.State.OnlineRewardsEnd)
            return;

        player.Character.OnlineTimeRewardsClaimedNumbers.Clear();
        player.BeginOnlineRewards(player.State.OnlineRewardsEnd);
    }

    public static TaskDescriptor? FindTask(this Player player, int taskId) => player.Settings.Tasks.Find(row => row.TaskId == taskId);

    static DateTime PeriodBegin(QuestType type, DateTime day) =>
        day.Date.AddDays(type == QuestType.Weekly ? -((day.DayOfWeek - DayOfWeek.Monday + 7) % 7) : 1 - day.Day);

    /// <summary>A running quest keeps what its tasks have counted, and gets those that an update of the game has put in the place of others.</summary>
    static QuestDto QuestOf(Player player, QuestsDescriptor row, QuestDto? running) => new()
    {
        DescriptorId = row.Id,
        Type = row.Type,
        RequiredTasksCount = row.RequiredCompletedTasks,
        IsClaimed = running?.IsClaimed ?? false,
        Tasks =
        [
            .. from task in row.TaskIdList.Select(player.FindTask).OfType<TaskDescriptor>()
               let counted = running?.Tasks.Find(old => (old.TaskId, old.Type) == (task.TaskId, task.Type))
               select counted ?? new QuestTaskDto { TaskId = task.TaskId, Type = task.Type },
        ],
    };
}
