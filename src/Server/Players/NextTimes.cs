using Settings.Game.Entity;

namespace Server.Players;

/// <summary>
/// The moments at which something goes on. One that is further off than a period was stored while the clock was wrong: it is worked out anew, or all
/// would stand still until that date. What was reached meanwhile stays.
/// </summary>
static class NextTimes
{
    static readonly TimeSpan Day = TimeSpan.FromDays(1);

    /// <summary>Mends the times of one player, except energy: see <see cref="Energy.RegenerateEnergy"/>.</summary>
    public static void MendNextTimes(this Player player)
    {
        var now = player.Now;
        var character = player.Character;
        var state = player.State;
        var settings = player.Settings;
        if (state.Created > now)
            state.Created = now;
        if (character.QuestsData.NextQuestUpdateTimeUtc > now + PlayerDays.LongestDay)
            player.RestartDay();
        if (state.OnlineRewardsBegin > now || state.OnlineRewardsEnd > now + PlayerDays.LongestDay)
            player.BeginOnlineRewards(default);

        foreach (var calendar in character.CalendarRewards)
            if (state.Calendars.TryGetValue(calendar.CalendarId, out var run) && run.LastDay > state.Today)
            {
                run.FirstDay = state.Today.AddDays(1 - calendar.CurrentDayNumber);
                run.LastDay = state.Today;
            }

        foreach (var use in state.Adverts.Values)
            if (use.Last > now)
                use.Last = now;

        var special = character.Offers.SpecialOffer!;
        if (settings.SpecialOffers.Find(row => row.Id == special.OfferId) is { } running && special.NextOfferUpdateTime > now + running.LastsFor())
            special.NextOfferUpdateTime = now + running.LastsFor();

        foreach (var offer in character.Offers.TriggerOfferData!.Offers)
            if (settings.Offers.Find(row => row.Id == offer.DescriptorId) is TriggerOfferDescriptor { Duration.Ticks: > 0 } row
                && offer.OfferEndTimeUtc > now + row.Duration)
                offer.OfferEndTimeUtc = now + row.Duration;
    }

    /// <summary>Mends the times in tables, which belong to many players; runs at each start of the server, and when the clock has gone back.</summary>
    public static void MendNextTimes(this UnitOfWork work)
    {
        var database = work.Database;
        var now = work.Now;
        var constants = work.Settings.Constants;
        database.Write("UPDATE clans SET content = json_set(content, '$.Created', $1) WHERE content ->> '$.Created' > $1", $"{now:O}");
        database.Write("UPDATE profiles SET content = json_set(content, '$.LastActivity', $1) WHERE content ->> '$.LastActivity' > $1", $"{now:O}");
        database.Write("UPDATE energy_needs SET content = json_set(content, '$.Created', $1) WHERE content ->> '$.Created' > $1", $"{now:O}");
        database.Write("UPDATE clan_members SET joined = $1 WHERE joined > $1", now);
        database.Write("UPDATE clan_members SET busy_until = $1 WHERE busy_until > $2", now, now + constants.ClanMemberBattleAssistExpiration);
        database.Write("UPDATE clan_members SET absence_check = $1 WHERE absence_check > $2", now + Day, now + constants.ClanAutoExcludePeriod);
        database.Write("UPDATE clan_plans SET due = $1 WHERE due > $2", now, now + Day);
        foreach (var (isRefused, lifetime) in new[] { (false, constants.ClanJoinExpiration), (true, constants.ClanRejectExpiration) })
            database.Write("UPDATE clan_applications SET expires = $1 WHERE expires > $1 AND refused = $2", now + lifetime, isRefused);

        // A competition goes on from now, and from where it was as soon as that time has come again.
        database.Write("UPDATE competition_clocks SET reached = max(reached, last_run), last_run = 0 WHERE last_run > $1", now);
        database.Write("DELETE FROM id_wrong_codes WHERE time > $1", now);
    }
}
