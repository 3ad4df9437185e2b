using Server.Features.Competitions;
using Settings.Game.Entity;

namespace Server.Players;

/// <summary>The effects of a player's achievements, in one place: statistics, quest tasks, analytics milestones and trigger offers.</summary>
static class Progress
{
    const int RoomsPerMilestone = 5;

    static readonly int[] RetentionDays = [1, 3, 7, 14, 30];
    static readonly int[] AdvertCounts = [5, 10, 15];

    /// <summary>The brackets of what a player has paid in all, each with the whole dollars at which it begins.</summary>
    static readonly (int Dollars, AnalyticsEvent Bracket)[] LifetimeValues =
    [
        (1, AnalyticsEvent.Ltv14), (5, AnalyticsEvent.Ltv59), (10, AnalyticsEvent.Ltv1014), (15, AnalyticsEvent.Ltv1519), (20, AnalyticsEvent.Ltv2024),
        (25, AnalyticsEvent.Ltv2529), (30, AnalyticsEvent.Ltv30Plus),
    ];

    public static void FinishBattle(this Player player, int levels, WeaponType weapon, BattleStatisticsDto statistics, bool withBuddy)
    {
        var totals = player.Totals(withBuddy);
        totals.TotalBattles = player.Count(totals.TotalBattles, TaskType.FinishedBattles, 1);
        totals.TotalPassedLevels = player.Count(totals.TotalPassedLevels, TaskType.CompletedLevels, levels);
        totals.KilledMonsters = player.Count(totals.KilledMonsters, TaskType.KilledMonsters, statistics.KilledMonsters);
        totals.KilledBosses = player.Count(totals.KilledBosses, TaskType.KilledBosses, statistics.KilledBosses);
        totals.Poisoned = player.Count(totals.Poisoned, TaskType.PoisonedMonsters, statistics.Poisoned);
        totals.Ignited = player.Count(totals.Ignited, TaskType.IgnitedMonsters, statistics.Ignited);
        totals.Frozen = player.Count(totals.Frozen, TaskType.FrozenMonsters, statistics.Frozen);
        if (weapon is >= WeaponType.Bow and <= WeaponType.Axe)
            player.Count(TaskType.KilledWithBow + (weapon - WeaponType.Bow), statistics.KilledMonsters);
    }

    public static void CompleteMission(this Player player, CampaignMissionDescriptor mission, bool withBuddy)
    {
        player.Totals(withBuddy).TotalPassedMissions++;
        player.ReachMilestone($"Chapter{mission.Chapter}Mission{mission.Mission}Completed");
    }

    public static void CompleteChapter(this Player player, int chapter)
    {
        player.Character.Statistics.Campaign.TotalPassedChapters++;
        player.ReachMilestone($"Chapter{chapter}Completed");
        player.ReachMilestone($"World{chapter}Complete");
        player.AnnounceChapter(chapter + 1);
        player.OpenTriggerOffers(offer => offer.Type == TriggerType.ChapterComplete && offer.Chapter == chapter);
    }

    /// <summary>A world is a chapter, and its levels are the rooms of its missions counted through, without the dungeons.</summary>
    public static void ReachRoomMilestones(this Player player, int chapter)
    {
        var rooms = player.Settings.CampaignMissions.Where(row => row.Chapter == chapter && row.Type == MissionType.Campaign)
            .Sum(row => player.LevelsPassed(chapter, row.Mission));
        for (var level = RoomsPerMilestone; level <= rooms; level += RoomsPerMilestone)
            player.ReachMilestone($"World{chapter}Level{level}Complete");
    }

    public static void ReachLevel(this Player player, int level)
    {
        player.State.LevelChest = level;
        player.Score(CompetitionTaskType.AccountLevelUp, 1);
        player.OpenTriggerOffers(offer => offer.Type == TriggerType.LevelUp && offer.UserLevel == level);
    }

    public static void ReachSignInMilestones(this Player player)
    {
        var age = (player.Now.Date - player.State.Created.Date).Days;
        if (age == 0 && player.State.SignIns == 3)
            player.ReachMilestone(nameof(AnalyticsEvent.InstallDaySession3));
        if (RetentionDays.Contains(age))
            player.ReachMilestone($"Retention{age}");
    }

    /// <summary>Most adverts pay for a call whose answer has no room for a milestone, so one may be told a few adverts late.</summary>
    public static void ReachAdvertMilestones(this Player player)
    {
        foreach (var count in AdvertCounts.Where(count => count <= player.State.AdvertsWatched))
            player.ReachMilestone($"Watched{count}Ads");
    }

    public static void CountDeposit(this Player player, double dollars)
    {
        var totals = player.Character.Metadata;
        totals.InappGross += dollars;
        player.ReachMilestone($"Deposit{++totals.InappPurchases}");
        if (player.Now - player.State.Created < TimeSpan.FromDays(3))
            player.ReachMilestone(nameof(AnalyticsEvent.Deposit1DuringFirst3Days));

        var paid = Math.Round(totals.InappGross);
        if (paid >= LifetimeValues[0].Dollars)
            player.ReachMilestone($"{LifetimeValues.Last(row => row.Dollars <= paid).Bracket}");
    }

    /// <summary>Each milestone is told once in the life of an account. A name that is no <see cref="AnalyticsEvent"/> is ignored.</summary>
    public static void ReachMilestone(this Player player, string milestone)
    {
        if (Enum.TryParse<AnalyticsEvent>(milestone, out var reached) && player.State.Milestones.Add(reached))
            player.Milestones.Events!.Add(reached);
    }

    /// <summary>Counts for every quest that has such a task. A task stops exactly at its goal, since the client compares for equality.</summary>
    public static void Count(this Player player, TaskType type, int amount)
    {
        foreach (var task in player.Character.QuestsData.Quests.SelectMany(quest => quest.Tasks).Where(task => task.Type == type))
        {
            var count = Math.Min(ClampedMath.AddToTotal(task.Count, amount), player.FindTask(task.TaskId)?.Count ?? 0);
            if (count == task.Count)
                continue;

            task.Count = count;
            player.Notify(NotifyFlags.QuestsUpdated);
        }
    }

    /// <summary>The profile shows both together, so nothing counts in both.</summary>
    static StatisticsByModeDto Totals(this Player player, bool withBuddy) =>
        withBuddy ? player.Character.Statistics.Snapshot : player.Character.Statistics.Campaign;

    /// <summary>Counts for the quests, and gives the new total for the statistics.</summary>
    static int Count(this Player player, int total, TaskType type, int amount)
    {
        player.Count(type, amount);
        return ClampedMath.AddToTotal(total, amount);
    }
}
