using Settings.Game;
using Settings.Game.Entity;

namespace Server.Players;

/// <summary>
/// One special offer at a time, row after row of the settings. What its packages contain is composed when the offer begins and stored: the client
/// asks at every start, and a package that was just looked at must still be there.
/// </summary>
static class SpecialOffers
{
    /// <summary>What the goods in a package of fullness 1 are worth, in crystals.</summary>
    const int PlainWorth = 100;

    /// <summary>Energy for a battle costs 20 crystals, and one of the first chapter brings 100.</summary>
    const int XpForCrystal = 5;

    /// <summary>The zero date tells the client that there is no offer.</summary>
    public static SpecialOfferDataDto None() => new() { NextOfferUpdateTime = NewPlayer.Never, SpecialOfferLots = [] };

    /// <summary>The first offer begins when the client first asks, so that it doesn't pass unseen during the first sessions.</summary>
    public static SpecialOfferDataDto StartSpecialOffers(this Player player)
    {
        if (player.Character.Offers.SpecialOffer!.NextOfferUpdateTime == NewPlayer.Never)
            BeginNext(player);
        return player.Character.Offers.SpecialOffer;
    }

    public static void RenewSpecialOffer(this Player player)
    {
        var running = player.Character.Offers.SpecialOffer!;
        if (running.NextOfferUpdateTime == NewPlayer.Never || running.NextOfferUpdateTime > player.Now)
            return;

        var skipped = running.SpecialOfferLots.Exists(lot => lot.IsPurchased) ? 0 : player.State.SkippedSpecialOffers + 1;
        player.State.SkippedSpecialOffers = Math.Min(skipped, player.Settings.Constants.MaxSkippedSpecialOffersCount);
        BeginNext(player);
    }

    public static TimeSpan LastsFor(this SpecialOfferDescriptor offer) => offer.OfferDuration > TimeSpan.Zero ? offer.OfferDuration : TimeSpan.FromDays(1);

    static void BeginNext(Player player)
    {
        var (offers, settings) = (player.Character.Offers, player.Settings);
        var rows = settings.SpecialOffers;
        var next = rows.FindIndex(row => row.Id == offers.SpecialOffer!.OfferId) is >= 0 and var last
            ? rows[(last + 1) % rows.Count]
            : rows.Find(row => row.Id == settings.Constants.InitialSpecialOfferDescriptorId) ?? rows.FirstOrDefault();

        offers.SpecialOffer = next is null ? None() : new SpecialOfferDataDto
        {
            OfferId = next.Id,
            NextOfferUpdateTime = player.Now + next.LastsFor(),
            SpecialOfferLots =
            [
                .. settings.SpecialOfferLots.Where(lot => next.LotKeyList.Contains(lot.LotKey))
                    .Select(lot => new SpecialOfferLotDataDto { SpecialOfferLotId = lot.Id, LootBag = Compose(player, lot) }),
            ],
        };
    }

    /// <summary>
    /// The crystals of the package, and goods by its fullness, shared out by what matters in the player's chapter. Skipped offers make it fuller.
    /// </summary>
    static LootBagDto Compose(Player player, SpecialOfferLotDescriptor lot)
    {
        var settings = player.Settings;
        var constants = player.Settings.Constants;
        var chapter = player.CurrentChapter();
        var bag = new LootBagDto { Crystals = lot.Crystals, Items = [], Avatars = [] };
        if (settings.SpecialOfferProgressExpectations.Where(row => row.Chapter <= chapter).MaxBy(row => row.Chapter) is not { } expected)
            return bag;

        // A player who wears better things in all slots gets more gold in place of items.
        var lacking = Enum.GetValues<SlotType>().Count(slot => slot.Holds() != null) - player.Inventory.Equipment
            .Count(item => item.SlotType != SlotType.None && settings.FindEquipment(item.DescriptorId)?.Rarity > expected.EquipmentRarity);
        var goldPercent = expected.GoldImportancePercent + (lacking > 0 ? 0 : expected.EquipmentImportancePercent);

        var worth = PlainWorth * lot.FullnessCoefficient * Math.Pow(constants.SkippedSpecialOfferContentCoefficient, player.State.SkippedSpecialOffers);
        const int sample = 1_000_000;
        if (settings.GetCrystalAmountToExchange(sample, chapter) is > 0 and var crystals)
            bag.Gold = Round(constants, worth * goldPercent / 100 * sample / crystals);
        bag.Xp = Round(constants, XpForCrystal * worth * expected.XpImportancePercent / 100);

        // An item counts as the goods of a plain package; more than the chapter asks for would be of no use.
        var mostItems = Math.Min(expected.EquipmentRarityRequiredCount, lacking);
        var items = Math.Min(Math.Ceiling(worth * expected.EquipmentImportancePercent / 100 / PlainWorth), mostItems);
        bag.Items.AddRange(settings.AllEquipment()
            .Where(row => row.Rarity == expected.EquipmentRarity).Shuffle().Take((int)items).Select(row => row.NewItem()));
        return bag;
    }

    static int Round(ConstantsDescriptor constants, double amount) =>
        constants.SpecialOffersApplyRounding
            ? GameSettingsExtensions.RoundUpToFirstNDigits((int)amount, constants.SpecialOffersRoundUpToNFirstDigits)
            : (int)amount;
}
