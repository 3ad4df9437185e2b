using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Balance.Days;

/// <summary>
/// Players who come once a day and spend the crystals that they earn, each on one offer for energy or gold. With each of these
/// offers the campaign must still last long enough. Chests bring players less far.
/// </summary>
sealed class SpendingReport(PlayableContent content, IEnumerable<Career> careers)
{
    const int FirstDay = 6;

    readonly List<IGrouping<OfferDescriptor, Career>> ways = [.. careers.GroupBy(career => career.Wish!)];

    public bool IsFine => ways.TrueForAll(IsSlowEnough);

    public static IEnumerable<OfferDescriptor> WishesIn(PlayableContent content) => content.Build.Settings.Document.Offers
        .Where(offer => offer is EnergyOfferDescriptor { Type: PaymentType.Crystals })
        .Append(content.Build.Settings.Document.Offers.OfType<MarketOfferDescriptor>().First(offer => offer.PaymentType == PaymentType.Crystals));

    public IEnumerable<string> Lines() =>
    [
        $"6 battles a day, and all crystals spent on one offer: the campaign is done on day (aim: {FirstDay} or later)",
        .. from way in ways
           let ends = string.Join(' ', EndsOf(way).Select(day => day?.ToString() ?? "never"))
           let battles = way.Max(career => career.Days.Max(day => day.Battles))
           select $"  {content.Build.Names.NameOf("offer", way.Key.Id),-14} {ends}; up to {battles} battles a day{(IsSlowEnough(way) ? "" : "   <-- OFF")}",
        "",
    ];

    static bool IsSlowEnough(IEnumerable<Career> way)
    {
        var ends = EndsOf(way);
        return !(ends[ends.Count / 2] < FirstDay);
    }

    static List<int?> EndsOf(IEnumerable<Career> way) =>
        [.. way.Select(career => career.LastDay).OrderBy(day => day ?? int.MaxValue)];
}
