using Settings.Game;
using Settings.Game.Entity;

namespace Server.Players;

/// <summary>What a new day brings: quests, online-time rewards and calendar days.</summary>
static class Days
{
    /// <summary>Daily quests turn every day, weekly ones on Monday, monthly ones on the first; all at the offset of the settings.</summary>
    public static void RenewQuests(this Player player)
    {
        var data = player.Character.QuestsData;
        if (player.Now < data.NextQuestUpdateTimeUtc) return;

        var offset = player.Settings.Constants.QuestsNewDayOffset;
        var (before, today) = ((data.NextQuestUpdateTimeUtc - offset).AddDays(-1), (player.Now - offset).Date);
        bool HasTurned(QuestType type) => type switch
        {
            QuestType.Weekly => Monday(before) != Monday(today),
            QuestType.Monthly => (before.Year, before.Month) != (today.Year, today.Month),
            _ => true,
        };

        data.Quests =
        [
            .. player.Settings.Quests.Select(row => HasTurned(row.Type) || data.Quests.Find(quest => quest.DescriptorId == row.Id) is not { } running
                ? NewQuest(player, row)
                : running),
        ];
        data.NextQuestUpdateTimeUtc = player.Settings.GetQuestResetTimestamp(player.Now);
        player.Announce(NotifyFlags.QuestsUpdated);
    }

    public static void RenewOnlineRewards(this Player player)
    {
        if (player.Now < player.State.OnlineRewardsEnd) return;

        player.Character.OnlineTimeRewardsClaimedNumbers.Clear();
        player.State.OnlineRewardsEnd = player.Settings.GetOnlineRewardResetTimestamp(player.Now);
    }

    /// <summary>
    /// Starts the calendars that are due and opens a day for each day since; with pauses, only for days on which the player came.
    /// A finished calendar stays in the list, or the client would go on showing it.
    /// </summary>
    public static void TurnCalendars(this Player player)
    {
        var today = player.Now.Date;
        foreach (var descriptor in player.Settings.RewardsCalendars)
        {
            var days = player.CalendarDays(descriptor);
            if (days.Length == 0) continue;

            if (!player.State.Calendars.TryGetValue(descriptor.Id, out var start))
            {
                var isDue = descriptor.ActivateOn <= player.Now && player.Now <= descriptor.CanBeActivatedTill && player.Now < descriptor.FinishTime;
                if (!isDue || player.State.SignIns < descriptor.ActivateAfterEntrance) continue;

                player.State.Calendars[descriptor.Id] = start = new CalendarStart { FirstDay = today };
                player.Character.CalendarRewards.Add(new CalendarRewardDataDto { CalendarId = descriptor.Id, UnclaimedDays = [], IsActive = true });
            }

            var calendar = player.Character.CalendarRewards.Find(row => row.CalendarId == descriptor.Id)!;
            if (calendar.IsActive && start.LastDay < today)
            {
                var reached = descriptor.IsWithPause ? calendar.CurrentDayNumber + 1 : (today - start.FirstDay).Days + 1;
                var last = days[^1].Day;
                calendar.UnclaimedDays.AddRange(days.Select(row => row.Day).Where(day => day > calendar.CurrentDayNumber && day <= reached));
                calendar.CurrentDayNumber = Math.Min(reached, last);
                start.LastDay = today;
            }

            var allClaimed = calendar.CurrentDayNumber >= days[^1].Day && calendar.UnclaimedDays.Count == 0;
            if (allClaimed || player.Now >= descriptor.FinishTime) calendar.IsActive = false;
        }
    }

    /// <summary>The days of a calendar, the first one first.</summary>
    public static RewardsCalendarDayDescriptor[] CalendarDays(this Player player, RewardsCalendarDescriptor calendar) =>
        [.. player.Settings.RewardsCalendarDays.Where(row => row.Group == calendar.Group).OrderBy(row => row.Day)];

    static DateTime Monday(DateTime day) => day.Date.AddDays(-(((int)day.DayOfWeek + 6) % 7));

    static QuestDto NewQuest(Player player, QuestsDescriptor row) => new()
    {
        DescriptorId = row.Id,
        Type = row.Type,
        RequiredTasksCount = row.RequiredCompletedTasks,
        Tasks =
        [
            .. row.TaskIdList.Select(id => player.Settings.Tasks.Find(task => task.TaskId == id)).OfType<TaskDescriptor>()
                .Select(task => new QuestTaskDto { TaskId = task.TaskId, Type = task.Type }),
        ],
    };
}
