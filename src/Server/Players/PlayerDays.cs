using Settings.Game;

namespace Server.Players;

/// <summary>
/// A player's days turn at night, at the hours that the settings name, in the zone of the last sign-in. The quests' hour begins the next day for
/// quests and calendars, and each day has a date of its own: a player who travels gets none twice and loses none.
/// </summary>
static class PlayerDays
{
    /// <summary>A day that a journey would make shorter than this lasts until the next night.</summary>
    static readonly TimeSpan ShortestDay = TimeSpan.FromHours(12);

    public static readonly TimeSpan LongestDay = ShortestDay + TimeSpan.FromDays(1);

    /// <param name="lastEnd">When the day before ended; the earliest time for the first day.</param>
    public static DateTime NextQuestTurn(this Player player, DateTime lastEnd) =>
        player.NextNight(player.Settings.GetQuestResetTimestamp(player.LocalTime()), lastEnd);

    /// <summary>Begins a day of the rewards for time online, which turns at an hour of its own.</summary>
    /// <param name="lastEnd">As for <see cref="NextQuestTurn"/>.</param>
    public static void BeginOnlineRewards(this Player player, DateTime lastEnd)
    {
        var end = player.NextNight(player.Settings.GetOnlineRewardResetTimestamp(player.LocalTime()), lastEnd);
        player.State.OnlineRewardsEnd = end;
        player.State.OnlineRewardsBegin = end - lastEnd <= LongestDay ? lastEnd : end.AddDays(-1);
    }

    /// <summary>True until the first night after the registration.</summary>
    public static bool IsOnFirstDay(this Player player) =>
        player.Character.QuestsData.NextQuestUpdateTimeUtc - player.State.Created <= TimeSpan.FromDays(1);

    /// <summary>Gives the player's new day its date.</summary>
    public static void BeginDay(this Player player)
    {
        var (last, date) = (player.State.Today, player.LocalDate());

        // West of the date line the same date comes again.
        player.State.Today = last == date || last == date.AddDays(1) ? last.AddDays(1) : date;
    }

    /// <summary>After a wrong clock: today gets its date and its end anew, and goes on.</summary>
    public static void RestartDay(this Player player)
    {
        player.LeaveDay();
        player.State.Today = player.LocalDate();
        player.Character.QuestsData.NextQuestUpdateTimeUtc = player.NextQuestTurn(default);
    }

    public static DateTime LocalDate(this Player player) => (player.LocalTime() - player.Settings.Constants.QuestsNewDayOffset).Date;

    static DateTime LocalTime(this Player player) => player.Now + player.State.TimeZone;

    /// <param name="localNight">In the player's local time.</param>
    static DateTime NextNight(this Player player, DateTime localNight, DateTime lastEnd)
    {
        var night = localNight - player.State.TimeZone;
        return night - lastEnd < ShortestDay ? night.AddDays(1) : night;
    }
}
