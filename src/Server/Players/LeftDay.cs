using Server.Storage;

namespace Server.Players;

/// <summary>
/// The player's last day, with the quests that ended with it and what was on sale. When it ended by a wrong clock, it goes on as soon as the clock is
/// right: else one start would cost the progress of a month.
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
    public SpecialOfferDataDto? SpecialOffer { get; set; }
    public List<TriggerOfferDto> TriggerOffers { get; set; } = [];
}

static class LeftDays
{
    /// <summary>A player who puts the clock right by hand may set it a little early.</summary>
    static readonly TimeSpan LongestEarly = TimeSpan.FromHours(1);

    /// <summary>To be called before the day changes.</summary>
    public static LeftDay LeaveDay(this Player player) => player.State.LeftDay = new()
    {
        Date = player.State.Today,
        End = player.Character.QuestsData.NextQuestUpdateTimeUtc,
        LastSeen = player.State.LastActivity,
        Left = player.Now,
        SpecialOffer = Copy(player.Character.Offers.SpecialOffer!),
        TriggerOffers = Copy(player.Character.Offers.TriggerOfferData!.Offers),
    };

    public static void ReturnToLeftDay(this Player player)
    {
        // Before the first day there was none.
        if (player.State.LeftDay is not { Date.Year: > 1 } day || player.State.Today == player.LocalDate())
            return;

        // The clock was right when that day ended, or it is still to come.
        if ((day.LastSeen <= day.Left && day.Left <= player.Now) || player.Now < day.LastSeen - LongestEarly)
            return;

        var data = player.Character.QuestsData;
        var ended = data.Quests.FindAll(quest => day.Quests.Exists(it => it.DescriptorId == quest.DescriptorId));
        player.SendLeftovers(ended);

        // Perhaps the clock was right until now, and is behind: then the player comes back to the day that ends here. Only its quests go on, since an offer
        // that is bought meanwhile would be on sale again.
        var left = player.LeaveDay();
        left.Quests = ended;
        left.SpecialOffer = null;
        left.TriggerOffers = [];
        player.State.Today = day.Date;
        player.State.LastSignIn = day.LastSeen;
        data.NextQuestUpdateTimeUtc = day.End;
        data.Quests = data.Quests.ConvertAll(quest => day.Quests.Find(it => it.DescriptorId == quest.DescriptorId) ?? quest);
        if (day.SpecialOffer is { } special)
            player.Character.Offers.SpecialOffer = special;
        var offers = player.Character.Offers.TriggerOfferData!.Offers;
        offers.RemoveAll(offer => day.TriggerOffers.Exists(it => it.DescriptorId == offer.DescriptorId));
        offers.InsertRange(0, day.TriggerOffers);
        player.Notify(NotifyFlags.QuestsUpdated);
    }

    /// <summary>The offers that run on change with the new day.</summary>
    static T Copy<T>(T offers) => StoredJson.Read<T>(StoredJson.Write(offers));
}
