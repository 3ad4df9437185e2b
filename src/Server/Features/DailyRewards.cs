using Server.Features.Competitions;
using Server.Players;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>Calendars, online time, the chest of a new level, and the welcome after a long absence.</summary>
static class DailyRewards
{
    public static CalendarRewardGetCalendarsResponse Answer(Player player, CalendarRewardGetCalendarsRequest request) =>
        new() { CalendarRewards = player.Character.CalendarRewards };

    public static CalendarRewardClaimResponse Answer(Player player, CalendarRewardClaimRequest request)
    {
        var reached = player.FindCalendar(request.CalendarId)?.CurrentDayNumber ?? 0;
        if (request.DayNumber < 1 || request.DayNumber > reached)
            throw new Refusal(ErrorCode.InvalidCalendarDescriptor);

        ClaimDays(player, request.CalendarId, day => day == request.DayNumber);
        return new();
    }

    public static CalendarRewardClaimAllResponse Answer(Player player, CalendarRewardClaimAllRequest request)
    {
        ClaimDays(player, request.CalendarId, _ => true);
        return new();
    }

    public static OnlineTimeRewardGetClaimedResponse Answer(Player player, OnlineTimeRewardGetClaimedRequest request) =>
        new() { RewardNumbers = player.Character.OnlineTimeRewardsClaimedNumbers, NextResetTimestamp = player.State.OnlineRewardsEnd };

    /// <summary>The client counts the time; it can't have been online for longer than the day has lasted.</summary>
    public static OnlineTimeRewardClaimResponse Answer(Player player, OnlineTimeRewardClaimRequest request)
    {
        var reward = player.Settings.OnlineTimeRewards.Find(row => row.Number == request.RewardNumber);
        if (reward is null || TimeSpan.FromMinutes(reward.TimeThresholdMin) > player.Now - player.State.OnlineRewardsBegin)
            throw new Refusal(ErrorCode.InvalidRewardDescriptor);

        var claimed = player.Character.OnlineTimeRewardsClaimedNumbers;
        if (claimed.Contains(reward.Number))
            throw new Refusal(ErrorCode.RewardAlreadyClaimed);

        if (reward.AllowIncreaseByAd)
            player.UseAdvert(AdAction.OnlineReward);
        claimed.Add(reward.Number);
        player.Score(CompetitionTaskType.OnlineTimeRewardClaimed, 1);
        player.GiveReward(reward.Reward, scaleGold: true);
        return new();
    }

    public static ClaimLevelupAdChestResponse Answer(Player player, ClaimLevelupAdChestRequest request)
    {
        if (player.State.LevelChest == 0)
            throw new Refusal(ErrorCode.RewardAlreadyClaimed);

        player.UseAdvert(AdAction.LevelUpChest);
        var level = player.Settings.Levelups.Find(row => row.Level == player.State.LevelChest);
        if (level is not null && player.Draw(level.AdBundleGroup) is [.., var last])
            player.Give(last, scaleGold: false);
        player.State.LevelChest = 0;
        return new();
    }

    /// <summary>A second claim gives nothing, and is no mistake.</summary>
    public static ClaimReturnRewardResponse Answer(Player player, ClaimReturnRewardRequest request)
    {
        var answer = new ClaimReturnRewardResponse { DayNumber = player.State.DaysAway };
        if (player.Character.ReturnRewardAvailable)
            player.GiveReward(player.Settings.Constants.ReturnRewardBundleId, scaleGold: false);
        else
            answer.LeaveDeltaOut();

        player.Character.ReturnRewardAvailable = false;
        return answer;
    }

    static void ClaimDays(Player player, int calendarId, Predicate<int> wanted)
    {
        var calendar = player.FindCalendar(calendarId);
        var descriptor = player.Settings.RewardsCalendars.Find(row => row.Id == calendarId);
        if (calendar is null || descriptor is null)
            throw new Refusal(ErrorCode.InvalidCalendarDescriptor);

        var days = player.CalendarDays(descriptor).Where(row => wanted(row.Day) && calendar.UnclaimedDays.Contains(row.Day)).ToArray();
        if (days.Length == 0)
            throw new Refusal(ErrorCode.CalendarRewardIsAlreadyClaimed);

        foreach (var day in days)
        {
            calendar.UnclaimedDays.Remove(day.Day);
            player.GiveReward(day.Reward, scaleGold: false);
        }
    }
}
