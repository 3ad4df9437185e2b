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

    /// <summary>The furthest chapter with an open mission; gold and prices go by it.</summary>
    public static int CurrentChapter(this Player player) => player.FurthestRecord().Chapter;

    /// <summary>All missions of all chapters, whatever remains of their dungeons.</summary>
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

    static bool IsDone(this Player player, CampaignMissionDescriptor mission) => player.FindRecord(mission)?.Level >= mission.NumberOfLevels;

    static CampaignMissionDto? FindRecord(this Player player, CampaignMissionDescriptor mission) => player.FindRecord(mission.Chapter, mission.Mission);

    static CampaignMissionDto? FindRecord(this Player player, int chapter, int mission) =>
        player.Character.Campaign.Missions.Find(row => row.Chapter == chapter && row.Mission == mission);
}
