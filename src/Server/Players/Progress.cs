using Settings.Game;
using Settings.Game.Entity;

namespace Server.Players;

/// <summary>What successes cause: quest tasks count, milestones are reached, trigger offers go on sale.</summary>
static class Progress
{
    /// <summary>Counts for every quest that has such a task. A task stops exactly at its goal, since the client compares for equality.</summary>
    public static void Count(this Player player, TaskType type, int amount)
    {
        if (amount <= 0) return;

        foreach (var task in player.Character.QuestsData.Quests.SelectMany(quest => quest.Tasks).Where(task => task.Type == type))
        {
            var goal = player.Settings.Tasks.Find(row => row.TaskId == task.TaskId)?.Count ?? 0;
            if (task.Count >= goal) continue;

            task.Count = (int)Math.Min((long)task.Count + amount, goal);
            player.Announce(NotifyFlags.QuestsUpdated);
        }
    }

    /// <summary>Each milestone is told once in the life of an account.</summary>
    public static void Reach(this Player player, string milestone)
    {
        if (Enum.TryParse<AnalyticsEvent>(milestone, out var reached) && player.State.Milestones.Add(reached)) player.NewMilestones.Add(reached);
    }

    public static void ReachLevel(this Player player, int level)
    {
        player.State.LevelChest = level;
        player.OpenTriggerOffers(offer => offer.Type == TriggerType.LevelUp && offer.UserLevel == level);
    }

    public static void CompleteChapter(this Player player, int chapter)
    {
        player.Reach($"Chapter{chapter}Completed");
        player.OpenTriggerOffers(offer => offer.Type == TriggerType.ChapterComplete && offer.Chapter == chapter);
    }

    public static void EndTriggerOffers(this Player player) =>
        player.Character.Offers.TriggerOfferData!.Offers.RemoveAll(offer => offer.OfferEndTimeUtc <= player.Now);

    /// <summary>How many levels of a mission were passed; null when it was never played.</summary>
    public static CampaignMissionDto? FindMission(this Player player, int chapter, int mission) =>
        player.Character.Campaign.Missions.Find(row => row.Chapter == chapter && row.Mission == mission);

    public static bool IsDone(this Player player, CampaignMissionDescriptor mission) =>
        player.FindMission(mission.Chapter, mission.Mission)?.Level == mission.NumberOfLevels;

    public static bool IsOpen(this Player player, CampaignMissionDescriptor mission) =>
        player.FindMission(mission.Chapter, mission.Mission) is not null
        || player.Settings.GetCampaignParentDescriptor(mission.Chapter, mission.Mission) is not { } parent
        || player.IsDone(parent);

    /// <summary>The furthest chapter with an open mission; gold and prices go by it.</summary>
    public static int CurrentChapter(this Player player) =>
        player.Settings.CampaignMissions.Where(row => row.Type == MissionType.Campaign && player.IsOpen(row)).Select(row => row.Chapter).DefaultIfEmpty(1).Max();

    static void OpenTriggerOffers(this Player player, Predicate<TriggerOfferDescriptor> triggered)
    {
        var running = player.Character.Offers.TriggerOfferData!.Offers;
        foreach (var offer in player.Settings.Offers.OfType<TriggerOfferDescriptor>().Where(row => triggered(row) && running.TrueForAll(it => it.DescriptorId != row.Id)))
        {
            var end = offer.Duration > TimeSpan.Zero ? player.Now + offer.Duration : DateTime.MaxValue;
            running.Add(new TriggerOfferDto { DescriptorId = offer.Id, OfferEndTimeUtc = end });
            player.Announce(NotifyFlags.NewTriggerOffer);
        }
    }
}
