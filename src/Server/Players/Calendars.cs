using Settings.Game.Entity;

namespace Server.Players;

/// <summary>The calendars that open one reward on each of the player's days.</summary>
static class Calendars
{
    /// <summary>Starts those that are due and opens the days that have come. A finished one stays in the list, or the client would go on showing it.</summary>
    public static void AdvanceCalendars(this Player player)
    {
        // The client shows the first one that runs, and nobody could claim a day of one that an update has taken away.
        player.Character.CalendarRewards.RemoveAll(calendar => !player.Settings.RewardsCalendars.Exists(row => row.Id == calendar.CalendarId));
        foreach (var descriptor in player.Settings.RewardsCalendars)
        {
            int[] days = [.. player.CalendarDays(descriptor).Select(row => row.Day)];
            if (days.Length == 0)
                continue;

            var calendar = player.FindCalendar(descriptor.Id) ?? Start(player, descriptor);
            if (calendar is not null)
                OpenDays(player, descriptor, calendar, days);
        }
    }

    public static CalendarRewardDataDto? FindCalendar(this Player player, int id) => player.Character.CalendarRewards.Find(row => row.CalendarId == id);

    /// <summary>The days of a calendar, the first one first.</summary>
    public static RewardsCalendarDayDescriptor[] CalendarDays(this Player player, RewardsCalendarDescriptor calendar) =>
        [.. player.Settings.RewardsCalendarDays.Where(row => row.Group == calendar.Group).OrderBy(row => row.Day)];

    static CalendarRewardDataDto? Start(Player player, RewardsCalendarDescriptor descriptor)
    {
        var isOn = descriptor.ActivateOn <= player.Now && player.Now <= descriptor.CanBeActivatedTill && player.Now < descriptor.FinishTime;
        if (!isOn || player.State.SignIns < descriptor.ActivateAfterEntrance)
            return null;

        var calendar = new CalendarRewardDataDto { CalendarId = descriptor.Id, UnclaimedDays = [], IsActive = true };
        player.Character.CalendarRewards.Add(calendar);
        player.State.Calendars[descriptor.Id] = new CalendarRun { FirstDay = player.State.Today };
        return calendar;
    }

    /// <summary>With pauses, only a day on which the player came counts. A calendar that doesn't end with its last day begins anew on the next.</summary>
    static void OpenDays(Player player, RewardsCalendarDescriptor descriptor, CalendarRewardDataDto calendar, int[] days)
    {
        var (run, today) = (player.State.Calendars[descriptor.Id], player.State.Today);

        // An update may have taken days away, which nobody could claim: the calendar would never begin anew.
        calendar.UnclaimedDays.RemoveAll(day => !days.Contains(day));
        var isAllClaimed = calendar.CurrentDayNumber >= days[^1] && calendar.UnclaimedDays.Count == 0;
        calendar.IsActive = player.Now < descriptor.FinishTime && !(isAllClaimed && descriptor.FinishWhenEndReached);
        if (!calendar.IsActive || run.LastDay >= today)
            return;

        if (isAllClaimed)
        {
            calendar.CurrentDayNumber = 0;
            run.FirstDay = today;
        }

        var reached = descriptor.IsWithPause ? calendar.CurrentDayNumber + 1 : (today - run.FirstDay).Days + 1;
        calendar.UnclaimedDays.AddRange(days.Where(day => day > calendar.CurrentDayNumber && day <= reached));
        calendar.CurrentDayNumber = Math.Min(reached, days[^1]);
        run.LastDay = today;
    }
}
