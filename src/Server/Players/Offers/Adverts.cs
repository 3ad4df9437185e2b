using Server.Features.Competitions;
using Settings.Game.Entity;

namespace Server.Players;

/// <summary>Whether an advert was really watched can't be proved; its daily limit and its pause bound what it gives.</summary>
static class Adverts
{
    public static AdDescriptor? FindAdvert(this Player player, AdAction action) => player.Settings.Ads.Find(row => row.AdAction == action);

    public static int AdvertsLeft(this Player player, AdAction action) =>
        Math.Max((player.FindAdvert(action)?.DailyUsageLimit ?? 0) - player.UsedToday(action), 0);

    /// <summary>How long until the next one may be watched; zero is now.</summary>
    public static TimeSpan AdvertWait(this Player player, AdAction action)
    {
        var earliest = player.AdvertsLeft(action) > 0 ? player.Now : player.Character.QuestsData.NextQuestUpdateTimeUtc;
        var pauseEnd = player.State.Adverts.GetValueOrDefault($"{action}")?.Last + player.FindAdvert(action)?.RefreshPeriod;
        return (pauseEnd > earliest ? pauseEnd.Value : earliest) - player.Now;
    }

    /// <summary>Counts one advert, or refuses.</summary>
    public static void UseAdvert(this Player player, AdAction action)
    {
        if (player.AdvertsLeft(action) == 0)
            throw new Refusal(ErrorCode.MaxAdCountReached);
        if (player.AdvertWait(action) > TimeSpan.Zero)
            throw new Refusal(ErrorCode.AdAlreadyUsedNeedWaitRefresh);

        player.State.Adverts[$"{action}"] = new AdvertUse { Last = player.Now, Day = player.State.Today, Count = player.UsedToday(action) + 1 };
        player.State.AdvertsWatched++;
        player.Score(CompetitionTaskType.AdWatched, 1);
    }

    static int UsedToday(this Player player, AdAction action) =>
        player.State.Adverts.TryGetValue($"{action}", out var use) && use.Day == player.State.Today ? use.Count : 0;
}
