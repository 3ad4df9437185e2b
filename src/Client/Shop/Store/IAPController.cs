using Newtonsoft.Json;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.Shop;

public enum PurchaseProcessingResult { Complete = 0, Pending = 1 }

/// <summary>
/// The game's only way to the platform's store. A purchase stays pending there, and comes back at every start, until
/// <see cref="ConfirmPendingPurchase"/> says that the server has dealt with its receipt.
/// </summary>
public sealed class IAPController : Controller
{
    const string Currency = "USD";

    static readonly TimeSpan RetryDelay = TimeSpan.FromMinutes(1);

    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;

    /// <summary>The buyers that wait for the store's answer, by product. A purchase that nobody waits for stays pending.</summary>
    readonly Dictionary<string, Buyer> buyers = [];

    /// <summary>The buyers that wait for the confirmation, by transaction.</summary>
    readonly Dictionary<string, Buyer> paid = [];

    Signal onInitialized = null!;
    Signal<string> onInitializeFailed = null!;

    sealed record Buyer(Action<Purchase>? OnSuccess, Action<PurchaseProcessingResult>? OnProcessing, Action<PurchaseFailureReason>? OnFail);

    public bool IsIAPInitialized { get; private set; }
    public bool HasFailedToStart { get; private set; }
    public ISignalSubsribe OnIAPInitialized => onInitialized;

    /// <summary>Fires with the reason's name; the next try comes a minute later.</summary>
    public ISignalSubsribe<string> OnIAPInitializeFailed => onInitializeFailed;

    /// <summary>What is paid and not confirmed; none before the store has started.</summary>
    public IReadOnlyList<Purchase>? ProductsWithReceipt => IsIAPInitialized ? Store.Pending : null;

    /// <summary>Its receipt brings the goods to the game that is signed in. Nobody knows the buyer of a purchase of an earlier version.</summary>
    public bool IsOwn(Purchase purchase) => string.IsNullOrEmpty(purchase.Buyer) || purchase.Buyer == $"{authorization.AccountId}";

    /// <summary>Runs the action when the store has started; at once when it has.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action)
    {
        if (IsIAPInitialized)
            action();
        else
            onInitialized.Subscribe(lifetime, action);
    }

    /// <summary>The store's id of the tier's first product; empty when there is none.</summary>
    public string GetProductByPriceTier(PriceTier tier) => ProductsOf(tier).FirstOrDefault()?.ProductId ?? "";

    public string? GetProductId(int productDescriptorId) => settings.Products.Find(row => row.Id == productDescriptorId)?.ProductId;

    // What the store knows of a product; none before it has started.
    public StoreProduct? GetProductMetadata(PriceTier tier) => Find(GetProductByPriceTier(tier));
    public StoreProduct? GetProductMetadata(InappOfferDescriptor offer) => GetProductMetadata(offer.ProductDescriptorId);
    public StoreProduct? GetProductMetadata(int productDescriptorId) => Find(GetProductId(productDescriptorId));

    /// <param name="offerId">Goes into the receipt, since one product serves several offers.</param>
    /// <param name="onProcessing">Hears Pending with the payment and Complete with the confirmation.</param>
    /// <param name="goods">What the store's own window says is bought.</param>
    public void Purchase(
        int offerId, int productDescriptorId,
        Action<Purchase>? onSuccess, Action<PurchaseProcessingResult>? onProcessing, Action<PurchaseFailureReason>? onFail, string? goods = null)
    {
        if (!IsIAPInitialized)
            Refuse("_controller is null", PurchaseFailureReason.PurchasingUnavailable);
        else if (GetProductId(productDescriptorId) is not { } productId)
            Refuse($"Can't find product with id={productDescriptorId}", PurchaseFailureReason.ProductUnavailable);
        else if (!buyers.TryAdd(productId, new(onSuccess, onProcessing, onFail)))
            onFail?.Invoke(PurchaseFailureReason.ExistingPurchasePending);
        else
            Store.Buy(productId, JsonConvert.SerializeObject(new { developerPayload = $"{offerId}" }), $"{authorization.AccountId}", goods);

        void Refuse(string why, PurchaseFailureReason reason)
        {
            Log.Write(LogType.Error, $"IAPController: Purchase: {why}");
            onFail?.Invoke(reason);
        }
    }

    /// <summary>Uses the purchase up: the store forgets it, and the product can be bought again.</summary>
    public void ConfirmPendingPurchase(Purchase purchase)
    {
        if (paid.Remove(purchase.Transaction, out var buyer))
            buyer.OnProcessing?.Invoke(PurchaseProcessingResult.Complete);
        Log.Write(LogType.Log, $"IAPController : ConfirmPendingPurchase {purchase.Product.ToStringEx()}");
        Store.Confirm(purchase.Product.Id);
    }

    protected override void OnPreinitialize()
    {
        onInitialized = new(Lifetime);
        onInitializeFailed = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        Store.Started += Started;
        Store.StartFailed += StartFailed;
        Store.Purchased += Purchased;
        Store.PurchaseFailed += PurchaseFailed;
        timers.OnTimerIsOver.Subscribe(Lifetime, (action, timer) =>
        {
            if (action == TimerAction.Finished && timer.TimerKind == TimerKind.InitializeIAP)
                StartStore();
        });
        StartStore();
    }

    protected override void OnDispose()
    {
        Store.Started -= Started;
        Store.StartFailed -= StartFailed;
        Store.Purchased -= Purchased;
        Store.PurchaseFailed -= PurchaseFailed;
    }

    StoreProduct? Find(string? productId) => IsIAPInitialized ? Store.Products.Find(product => product.Id == productId) : null;

    List<ProductDescriptor> ProductsOf(PriceTier tier)
    {
        var products = settings.Products.FindAll(row => row.PriceTier == tier);
        if (products.Count == 0)
            Log.Write(LogType.Error, $"IAP Service can't get product by price tier: {tier} :70");
        return products;
    }

    /// <summary>Starts the store with one product for each price tier: the last of those in the settings.</summary>
    void StartStore()
    {
        Log.Write(LogType.Log, "Try initialize IAP service!");
        Store.Start(Enum.GetValues<PriceTier>().SelectMany(tier => ProductsOf(tier).TakeLast(1))
            .Select(row => new StoreProduct(row.ProductId, ScriptLocalization.Store_Product, "", (decimal)row.RealPriceInDollar, Currency)));
    }

    void Started()
    {
        Log.Write(LogType.Log, "IAP service successfully initialized!");
        IsIAPInitialized = true;
        onInitialized.Fire();
    }

    void StartFailed(StoreStartFailure reason)
    {
        Log.Write(LogType.Log, "IAP service failed to initialize!");
        if (reason == StoreStartFailure.AppNotKnown)
            Log.Write(LogType.Error, "Is your App correctly uploaded on the relevant publisher console?");
        else
            Log.Write(LogType.Log, reason == StoreStartFailure.PurchasingUnavailable ? "Billing disabled!" : "No products available for purchase!");

        HasFailedToStart = true;
        onInitializeFailed.Fire(reason.ToString());
        timers.AddTimer(new TimerInfo(TimerKind.InitializeIAP, Game.ServerTime + RetryDelay));
    }

    void Purchased(Purchase purchase)
    {
        Log.Write(LogType.Log, $"IAPController : ProcessPurchase {purchase.Product.Id}");
        if (!buyers.Remove(purchase.Product.Id, out var buyer))
            return;

        paid[purchase.Transaction] = buyer;
        buyer.OnProcessing?.Invoke(PurchaseProcessingResult.Pending);
        buyer.OnSuccess?.Invoke(purchase);
    }

    void PurchaseFailed(string productId, PurchaseFailureReason reason)
    {
        if (buyers.Remove(productId, out var buyer))
            buyer.OnFail?.Invoke(reason);

        // These two speak of an earlier purchase, which may be paid and not credited yet.
        if (reason is not (PurchaseFailureReason.ExistingPurchasePending or PurchaseFailureReason.DuplicateTransaction))
            Store.Confirm(productId);
    }
}
