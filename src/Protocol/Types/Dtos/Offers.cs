/*
 * Holds the player's offers, one nullable branch for daily, special and trigger offers, so a
 * missing kind is null and not an empty object. Rows refer to the settings by number and add what
 * differs per player, such as a purchase or an end time.
 */
using Shared.Types.Enums;

namespace Shared.Types.Dtos;

public class OffersDataDto
{
    public DailyOfferDataDto? DailyOffer { get; set; }
    public SpecialOfferDataDto? SpecialOffer { get; set; }
    public TriggerOfferDataDto? TriggerOfferData { get; set; }
}

public class DailyOfferDataDto
{
    public int DayNumber { get; set; }
    public DateTime LastClaim { get; set; }
}

public class SpecialOfferDataDto
{
    public int OfferId { get; set; }

    /// <summary>When the server replaces the offer.</summary>
    public DateTime NextOfferUpdateTime { get; set; }

    public List<SpecialOfferLotDataDto> SpecialOfferLots { get; set; }
}

public class SpecialOfferLotDataDto
{
    public int SpecialOfferLotId { get; set; }
    /// <summary>
    /// Travels with the lot, because its settings row has crystals and coefficients but no list of
    /// items.
    /// </summary>
    public LootBagDto LootBag { get; set; }
    public bool IsPurchased { get; set; }
}

public class TriggerOfferDataDto
{
    public List<TriggerOfferDto> Offers { get; set; }
}

public class TriggerOfferDto
{
    public int DescriptorId { get; set; }

    /// <summary>The smallest and the largest date mean that it has no end.</summary>
    public DateTime OfferEndTimeUtc { get; set; }
}

public class BattleOfferSuggestionDto
{
    public int Id { get; set; }
    public List<InventoryItemDto> Items { get; set; }
    public int Cost { get; set; }
    public CurrencyType Currency { get; set; }
}
