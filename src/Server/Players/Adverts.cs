using Settings.Game.Entity;

namespace Server.Players;

/// <summary>Whether an advert was really watched can't be proved; its daily limit and its pause bound what it gives.</summary>
static class Adverts
{
    /// <summary>How many adverts are left today and how long until the next one.</summary>
    public static (int Count, TimeSpan Wait) AdvertsLeft(this Player player, AdAction action)
    {
        var midnight = player.Now.Date.AddDays(1) - player.Now;
        if (player.FindAdvert(action) is not { } advert) return (0, midnight);
        if (!player.State.Adverts.TryGetValue(action, out var use)) return (advert.DailyUsageLimit, TimeSpan.Zero);

        var left = Math.Max(advert.DailyUsageLimit - (use.Last.Date == player.Now.Date ? use.Count : 0), 0);
        var pause = use.Last + advert.RefreshPeriod - player.Now;
        return (left, left == 0 ? midnight : pause > TimeSpan.Zero ? pause : TimeSpan.Zero);
    }

    /// <summary>Counts one advert, or refuses.</summary>
    public static void UseAdvert(this Player player, AdAction action)
    {
        var (left, wait) = player.AdvertsLeft(action);
        if (left == 0) throw new Refusal(ErrorCode.MaxAdCountReached);
        if (wait > TimeSpan.Zero) throw new Refusal(ErrorCode.AdAlreadyUsedNeedWaitRefresh);

        var use = player.State.Adverts.TryGetValue(action, out var known) ? known : player.State.Adverts[action] = new();
        use.Count = use.Last.Date == player.Now.Date ? use.Count + 1 : 1;
        use.Last = player.Now;
    }

    public static AdDescriptor? FindAdvert(this Player player, AdAction action) => player.Settings.Ads.Find(row => row.AdAction == action);
}
