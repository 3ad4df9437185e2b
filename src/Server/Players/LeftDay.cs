namespace Server.Players;

/// <summary>
/// The player's last day, with the quests that ended with it. When it ended by a wrong clock, it goes on as soon as the clock is right: else one start
/// would cost the progress of a month.
/// </summary>
sealed class LeftDay
{
    /// <inheritdoc cref="PlayerState.Today"/>
    public DateTime Date { get; set; }

    public DateTime End { get; set; }

    /// <summary>When the player was last here on that day.</summary>
    public DateTime LastSeen { get; set; }

    /// <summary>When the next day began; before <see cref="LastSeen"/> if the clock was set back.</summary>
    public DateTime Left { get; set; }

    public List<QuestDto> Quests { get; set; } = [];
}

static class LeftDays
{
    /// <summary>It comes before the day changes.</summary>
    public static LeftDay LeaveDay(this Player player) => player.State.LeftDay = new()
    {
        Date = player.State.Today,
        End = player.Character.QuestsData.NextQuestUpdateTimeUtc,
        LastSeen = player.State.LastActivity,
        Left = player.Now,
    };

    public static void ReturnToLeftDay(this Player player)
    {
        if (player.State.LeftDay is not { } day || player.Now < day.LastSeen || (day.LastSeen <= day.Left && day.Left <= player.Now))
            return;

        var data = player.Character.QuestsData;
        player.State.Today = day.Date;
        data.NextQuestUpdateTimeUtc = day.End;
        data.Quests = data.Quests.ConvertAll(quest => day.Quests.Find(it => it.DescriptorId == quest.DescriptorId) ?? quest);
        player.State.LeftDay = null;
        player.Notify(NotifyFlags.QuestsUpdated);
    }
}
