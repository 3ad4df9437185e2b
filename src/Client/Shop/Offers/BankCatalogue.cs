using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.Shop;

/// <summary>An avatar that the market sells.</summary>
public sealed class AvatarInfo
{
    public AvatarDescriptor AvatarDescriptor = null!;

    /// <summary>These two are none for an avatar that is not for sale.</summary>
    public MarketOfferDescriptor? MarketOfferDescriptor;

    public LootDescriptor? LootDescriptor;
}

/// <summary>What the settings put on the bank's shelves. All lists are in the order of the settings.</summary>
public sealed class BankCatalogue : Controller
{
    [Inject] readonly GameSettings settings = null!;

    public List<MarketOfferDescriptor> Market { get; private set; } = [];
    public List<RegularOfferDescriptor> Regular { get; private set; } = [];
    public List<ChestOfferDescriptor> Chests { get; private set; } = [];
    public List<EnergyOfferDescriptor> Energy { get; private set; } = [];

    /// <summary>The offer for a kind of chest that the bank shows, and that a key opens.</summary>
    public ChestOfferDescriptor? GetDearestChest(ChestType type) =>
        Chests.Where(offer => offer.Type == type).OrderBy(offer => offer.CrystalCost).LastOrDefault();

    /// <summary>The offer of this type that follows the one with the index; the last one follows itself.</summary>
    public ChestOfferDescriptor? GetChestAfter(int index, ChestType type) =>
        Chests.Where(offer => offer.Type == type).OrderBy(offer => offer.Index).Take(index + 2).LastOrDefault();

    /// <summary>Everything that a bundle group can give, not only the first row of each tier; none for an unknown group.</summary>
    public LootDescriptor[]? GetLoot(int bundleGroup)
    {
        var tiers = settings.Bundles.Where(row => row.Group == bundleGroup).Select(row => row.LootTier).ToList();
        return tiers.Count == 0 ? null : [.. settings.Loots.Where(row => tiers.Contains(row.Tier))];
    }

    /// <summary>The avatars on the market, owned or not.</summary>
    public List<AvatarInfo> GetPremiumAvatars(bool withDiscount) =>
    [
        .. from offer in Market
           where offer.ProfitPercent >= 1 == withDiscount
           let loot = GetLoot(offer.BundleGroup)
           where loot is [{ Avatar: not null }]
           select new AvatarInfo { MarketOfferDescriptor = offer, LootDescriptor = loot[0], AvatarDescriptor = loot[0].Avatar! },
    ];

    protected override void OnPreinitialize()
    {
        Market = [.. settings.Offers.OfType<MarketOfferDescriptor>()];
        Regular = [.. settings.Offers.OfType<RegularOfferDescriptor>()];
        Chests = [.. settings.Offers.OfType<ChestOfferDescriptor>()];
        Energy = [.. settings.Offers.OfType<EnergyOfferDescriptor>()];
    }
}
