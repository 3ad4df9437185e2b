using Game.Net;
using Game.UI;
using Settings.Game;
using Settings.Game.Entity;

namespace Game.Shop;

/// <summary>An avatar that the market sells.</summary>
public sealed class AvatarInfo
{
    public AvatarDescriptor AvatarDescriptor = null!;

    /// <summary>These two are none for an avatar that is not for sale.</summary>
    public MarketOfferDescriptor? MarketOfferDescriptor;

    public LootDescriptor? LootDescriptor;
}

/// <summary>What the bank has on its shelves. This file has the catalogue; the others have the special offer, the adverts and the chests.</summary>
public sealed partial class BankOffersController : Controller
{
    /// <summary>A timer ends so long after the end that the server has named.</summary>
    static readonly TimeSpan Delay = TimeSpan.FromSeconds(2);

    /// <summary>The server is asked so long after that end, so that its answer is there before the timer runs out.</summary>
    static readonly TimeSpan ServerRequestDelay = TimeSpan.FromSeconds(1);

    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UIConfig ui = null!;
    [Inject] readonly PurchaseController purchases = null!;

    // In the order of the settings.
    public List<MarketOfferDescriptor> MarketOfferDescriptors { get; private set; } = [];
    public List<RegularOfferDescriptor> RegularOfferDescriptors { get; private set; } = [];
    public List<ChestOfferDescriptor> ChestOfferDescriptors { get; private set; } = [];
    public List<EnergyOfferDescriptor> EnergyOfferDescriptors { get; private set; } = [];

    public double PriceInDollarRegularOffer(RegularOfferDescriptor offer) => purchases.GetPriceInDollar(offer.ProductDescriptorId);
    public double PriceInDollarSpecialOffer(SpecialOfferLotDescriptor lot) => purchases.GetPriceInDollar(lot.ProductDescriptorId);

    /// <summary>Everything that a bundle group can give, not only the first row of each tier; none for an unknown group.</summary>
    public LootDescriptor[]? GetLoot(int bundleGroup)
    {
        var tiers = settings.Bundles.Where(row => row.Group == bundleGroup).Select(row => row.LootTier).ToList();
        return tiers.Count == 0 ? null : [.. settings.Loots.Where(row => tiers.Contains(row.Tier))];
    }

    /// <summary>The avatars on the market, owned or not.</summary>
    public List<AvatarInfo> GetPremiumAvatars(bool withDiscount) =>
    [
        .. from offer in MarketOfferDescriptors
           where offer.ProfitPercent >= 1 == withDiscount
           let loot = GetLoot(offer.BundleGroup)
           where loot is [{ Avatar: not null }]
           select new AvatarInfo { MarketOfferDescriptor = offer, LootDescriptor = loot[0], AvatarDescriptor = loot[0].Avatar! },
    ];

    protected override void OnPreinitialize()
    {
        MarketOfferDescriptors = [.. settings.Offers.OfType<MarketOfferDescriptor>()];
        RegularOfferDescriptors = [.. settings.Offers.OfType<RegularOfferDescriptor>()];
        ChestOfferDescriptors = [.. settings.Offers.OfType<ChestOfferDescriptor>()];
        EnergyOfferDescriptors = [.. settings.Offers.OfType<EnergyOfferDescriptor>()];
        CreateSpecialOfferSignals();
        CreateAdvertSignals();
        CreateChestSignals();
    }

    protected override void OnInitialize()
    {
        AskServer();
        WatchChests();
        WatchAdverts();
        OnStageChanged.Subscribe(Lifetime, RequestSpecialOffer);
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, state =>
        {
            if (state == NetworkState.Ok) AskServer();
        });
        events.OnPause.Subscribe(Lifetime, paused =>
        {
            if (paused) updateVideoForEnergy.Fire();
            else AskServer();
        });
    }

    void AskServer()
    {
        CheckSpecialOffer();
        CheckTimeAvailabilityVideoForEnergy();
        CheckTimeAvailabilityChestAd();
    }

    /// <summary>Puts a timer for an end that the server has named in the place of those of its kind.</summary>
    void ReplaceTimer(TimerKind kind, DateTime end, Action? askAgain)
    {
        var timer = new TimerInfo(kind, end + Delay);
        if (askAgain != null) timer.AddEvent(end + ServerRequestDelay, askAgain);
        timers.ClearAllTimers(kind);
        timers.AddTimer(timer);
    }
}
