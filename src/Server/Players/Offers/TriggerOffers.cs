using Server.Storage;
using Settings.Game.Entity;

namespace Server.Players;

/// <summary>Offers that a success puts on sale for a while.</summary>
static class TriggerOffers
{
    static readonly DateTime NoEnd = DateTime.SpecifyKind(DateTime.MaxValue, DateTimeKind.Utc);

    public static void OpenTriggerOffers(this Player player, Func<TriggerOfferDescriptor, bool> isTriggered)
    {
        var running = player.Character.Offers.TriggerOfferData!.Offers;
        foreach (var offer in player.Settings.Offers.OfType<TriggerOfferDescriptor>().Where(isTriggered))
        {
            if (running.Exists(it => it.DescriptorId == offer.Id))
                continue;

            var end = offer.Duration > TimeSpan.Zero ? player.Now + offer.Duration : NoEnd;
            running.Add(new TriggerOfferDto { DescriptorId = offer.Id, OfferEndTimeUtc = end });
            player.Notify(NotifyFlags.NewTriggerOffer);
        }
    }

    /// <summary>When the newest offer ends before the client has heard of it, its flag is cleared: the popups after a battle would wait for it.</summary>
    public static void EndTriggerOffers(this Player player)
    {
        var running = player.Character.Offers.TriggerOfferData!.Offers;
        if (running is [.., var newest] && newest.OfferEndTimeUtc <= player.Now)
            player.Work.ClearFlags(player.Id, NotifyFlags.NewTriggerOffer);
        running.RemoveAll(offer => offer.OfferEndTimeUtc <= player.Now);
    }
}
