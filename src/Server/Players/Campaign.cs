using Settings.Game;
using Settings.Game.Entity;

namespace Server.Players;

/// <summary>How far a player has come in the missions.</summary>
static class Campaign
{
    public static bool IsOpen(this Player player, CampaignMissionDescriptor mission) =>
        player.FindRecord(mission) is not null
        || player.Settings.GetCampaignParentDescriptor(mission.Chapter, mission.Mission) is not { } parent
        || player.IsDone(parent);

    /// <summary>The furthest chapter with an open mission; gold rewards and prices depend on it.</summary>
    public static int CurrentChapter(this Player player) => player.FurthestRecord().Chapter;

    /// <summary>Whether all missions of all chapters are won; dungeons don't count.</summary>
    public static bool HasFinishedCampaign(this Player player) =>
        player.Settings.CampaignMissions.Where(row => row.Type == MissionType.Campaign).All(player.IsDone);

    /// <summary>The last open mission of the campaign, with the levels that the player has passed in it.</summary>
    public static CampaignMissionDto FurthestRecord(this Player player)
    {
        var (chapter, mission) = player.Settings.CampaignMissions
            .Where(row => row.Type == MissionType.Campaign && player.IsOpen(row))
            .Select(row => (row.Chapter, row.Mission))
            .DefaultIfEmpty((1, 1))
            .Max();
        return new() { Chapter = chapter, Mission = mission, Level = player.LevelsPassed(chapter, mission) };
    }

    /// <summary>The most levels that the player has ever passed in one battle of the mission.</summary>
    public static int LevelsPassed(this Player player, int chapter, int mission) => player.FindRecord(chapter, mission)?.Level ?? 0;

    /// <summary>Compares with the mission's length at the last sign-in: the player's record follows an update of the game only at the next sign-in.</summary>
    public static bool HasWon(this Player player, int chapter, int mission) =>
        player.State.MissionLengths.TryGetValue($"{chapter}/{mission}", out var levels) && player.LevelsPassed(chapter, mission) >= levels;

    /// <summary>Keeps the highest level ever reached, with the rewards on the way to it.</summary>
    public static void Advance(this Player player, CampaignMissionDescriptor mission, int level, bool withBuddy = false)
    {
        var campaign = player.Character.Campaign;
        var record = player.FindRecord(mission);
        if (record is null)
            campaign.Missions.Add(record = new CampaignMissionDto { Chapter = mission.Chapter, Mission = mission.Mission });
        if (level <= record.Level)
            return;

        campaign.Rewards.AddRange(player.Settings.CampaignRewards
            .Where(row => row.Chapter == mission.Chapter && row.Mission == mission.Mission && row.Level > record.Level && row.Level <= level)
            .Select(row => new CampaignRewardDto { Chapter = row.Chapter, Mission = row.Mission, Level = row.Level }));
        record.Level = level;
        player.ReachRoomMilestones(mission.Chapter);
        if (!player.IsDone(mission))
            return;

        player.CompleteMission(mission, withBuddy);
        var chapter = player.Settings.CampaignMissions.Where(row => row.Chapter == mission.Chapter && row.Type == MissionType.Campaign);
        if (mission.Type == MissionType.Campaign && chapter.All(player.IsDone))
            player.CompleteChapter(mission.Chapter);
    }

    /// <summary>
    /// An update of the game may have changed a mission's length. For a player who had won it, it stays won, and its reward waits on; any other still
    /// has to reach its end. The client takes a mission for done only when the record equals the number of levels, and would close all that lies behind it.
    /// </summary>
    public static void FollowMissionLengths(this Player player)
    {
        var (settings, rewards) = (player.Settings, player.Character.Campaign.Rewards);
        foreach (var mission in settings.CampaignMissions)
        {
            var (name, levels) = ($"{mission.Chapter}/{mission.Mission}", mission.NumberOfLevels);
            var levelsBefore = player.State.MissionLengths.GetValueOrDefault(name, levels);
            player.State.MissionLengths[name] = levels;
            if (player.FindRecord(mission) is { } record)
                record.Level = record.Level >= levelsBefore ? levels : Math.Min(record.Level, levels - 1);
            foreach (var reward in rewards.Where(row => (row.Chapter, row.Mission, row.Level) == (mission.Chapter, mission.Mission, levelsBefore)))
                reward.Level = levels;
        }

        // A reward that nobody could claim would wait for ever.
        rewards.RemoveAll(reward => !settings.CampaignRewards.Exists(
            row => (row.Chapter, row.Mission, row.Level) == (reward.Chapter, reward.Mission, reward.Level)));
    }

    static bool IsDone(this Player player, CampaignMissionDescriptor mission) => player.FindRecord(mission)?.Level >= mission.NumberOfLevels;

    static CampaignMissionDto? FindRecord(this Player player, CampaignMissionDescriptor mission) => player.FindRecord(mission.Chapter, mission.Mission);

    static CampaignMissionDto? FindRecord(this Player player, int chapter, int mission) =>
        player.Character.Campaign.Missions.Find(row => row.Chapter == chapter && row.Mission == mission);
}
