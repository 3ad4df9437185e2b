using Server.Players;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>
/// One special offer at a time, row after row of the settings. What its packages contain is composed when the offer begins and stored: the client
/// asks at every start, and a package that was just looked at must still be there.
/// </summary>
static class SpecialOffers
{
    public static SpecialOfferEnableResponse Answer(Player player, SpecialOfferEnableRequest request) => new() { SpecialOfferData = Current(player) };
    public static SpecialOfferDataResponse Answer(Player player, SpecialOfferDataRequest request) => new() { SpecialOfferData = Current(player) };

    static SpecialOfferDataDto Current(Player player)
    {
        var running = player.Character.Offers.SpecialOffer!;
        if (running.NextOfferUpdateTime > player.Now || player.Settings.SpecialOffers.Count == 0) return running;

        var skipped = running.SpecialOfferLots.Count > 0 && running.SpecialOfferLots.TrueForAll(lot => !lot.IsPurchased);
        player.State.SkippedSpecialOffers = skipped ? Math.Min(player.State.SkippedSpecialOffers + 1, player.Settings.Constants.MaxSkippedSpecialOffersCount) : 0;

        var offers = player.Settings.SpecialOffers;
        var last = offers.FindIndex(row => row.Id == running.OfferId);
        var first = offers.FindIndex(row => row.Id == player.Settings.Constants.InitialSpecialOfferDescriptorId);
        var next = offers[last >= 0 ? (last + 1) % offers.Count : Math.Max(first, 0)];
        return player.Character.Offers.SpecialOffer = new SpecialOfferDataDto
        {
            OfferId = next.Id,
            NextOfferUpdateTime = player.Now + (next.OfferDuration > TimeSpan.Zero ? next.OfferDuration : TimeSpan.FromDays(1)),
            SpecialOfferLots =
            [
                .. player.Settings.SpecialOfferLots.Where(lot => next.LotKeyList.Contains(lot.LotKey))
                    .Select(lot => new SpecialOfferLotDataDto { SpecialOfferLotId = lot.Id, LootBag = Compose(player, lot) }),
            ],
        };
    }

    /// <summary>The crystals of the package, and goods worth as much again, shared out by what matters most in the player's chapter.</summary>
    static LootBagDto Compose(Player player, SpecialOfferLotDescriptor lot)
    {
        var (settings, constants, chapter) = (player.Settings, player.Settings.Constants, player.CurrentChapter());
        var bag = new LootBagDto { Crystals = lot.Crystals, Items = [], Avatars = [] };
        var expected = settings.SpecialOfferProgressExpectations.Find(row => row.Chapter == chapter);
        if (expected is null) return bag;

        int Round(double amount) => constants.SpecialOffersApplyRounding
            ? GameSettingsExtensions.RoundUpToFirstNDigits((int)amount, constants.SpecialOffersRoundUpToNFirstDigits)
            : (int)amount;
        var worth = lot.Crystals * lot.FullnessCoefficient * Math.Pow(constants.SkippedSpecialOfferContentCoefficient, player.State.SkippedSpecialOffers);
        var crystalsForThousandGold = settings.GetCrystalAmountToExchange(1000, chapter);
        if (crystalsForThousandGold > 0) bag.Gold = Round(worth * expected.GoldImportancePercent / 100 * 1000 / crystalsForThousandGold);
        bag.Xp = Round(worth * expected.XpImportancePercent / 100);

        var items = settings.Items.OfType<EquipmentDescriptor>().Where(row => row.Rarity == expected.EquipmentRarity).ToArray();
        if (expected.EquipmentImportancePercent > 0 && Rewards.Choose(items, _ => 1) is { } item) bag.Items.Add(item.NewItem());
        return bag;
    }
}
