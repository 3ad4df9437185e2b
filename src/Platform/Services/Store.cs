using System.Globalization;
using Newtonsoft.Json;

namespace Platform;

/// <summary>Something for sale that is used up when it was delivered.</summary>
public sealed record StoreProduct(string Id, string Title, string Description, decimal Price, string Currency)
{
    public string PriceText => Price.ToString("0.00", CultureInfo.InvariantCulture) + " " + Currency;
}

/// <summary>A product that was paid for. It stays pending until <see cref="Store.Confirm"/>.</summary>
/// <param name="Buyer">Whom the game has named as the buyer; empty in purchases of earlier versions.</param>
public sealed record Purchase(StoreProduct Product, string Transaction, string Receipt, string Buyer = "");

public enum StoreStartFailure { PurchasingUnavailable = 0, NoProductsAvailable = 1, AppNotKnown = 2 }

/// <summary>
/// The store for purchases with real money. Here no money is spent: the player chooses how a purchase ends. Purchases that nobody has confirmed are
/// kept on disk and handed out again, with their receipts, at the next start.
/// </summary>
public static class Store
{
    const string Service = "Store", PendingKey = "store-pending";

    static List<Purchase> pending = [];

    /// <summary>Products can be bought from now on.</summary>
    public static event Action? Started;
    public static event Action<StoreStartFailure>? StartFailed;

    /// <summary>A purchase to be delivered, from this run or an earlier one.</summary>
    public static event Action<Purchase>? Purchased;
    public static event Action<string, PurchaseFailureReason>? PurchaseFailed;

    /// <summary>Set to try how the game behaves without a store.</summary>
    public static StoreStartFailure? FailsToStart { get; set; }

    public static List<StoreProduct> Products { get; private set; } = [];

    /// <summary>Paid for and not yet confirmed.</summary>
    public static IReadOnlyList<Purchase> Pending => pending;

    public static void Start(IEnumerable<StoreProduct> products)
    {
        Services.Note(Service, "start");
        List<StoreProduct> all = [.. products];
        FrameLoop.Post(() =>
        {
            if (FailsToStart is { } reason)
            {
                Guard.Raise(StartFailed, reason);
                return;
            }

            Products = all;
            pending = JsonConvert.DeserializeObject<List<Purchase>>(Preferences.Own.GetText(PendingKey, "[]"))!;
            Guard.Raise(Started);

            // The server needs the key to check their receipts. Reading it here also repairs a damaged file.
            if (pending.Count > 0)
                Services.SharedKey();
            foreach (var purchase in pending.ToArray())
                Guard.Raise(Purchased, purchase);
        });
    }

    /// <param name="payload">Comes back inside the receipt.</param>
    /// <param name="buyer">Comes back with the purchase.</param>
    /// <param name="goods">What the player gets, where one product serves for several things.</param>
    public static void Buy(string productId, string payload = "", string buyer = "", string? goods = null)
    {
        var product = Products.Find(p => p.Id == productId);
        var refused = product == null ? PurchaseFailureReason.ProductUnavailable
            : pending.Exists(p => p.Product.Id == productId) ? PurchaseFailureReason.ExistingPurchasePending
            : (PurchaseFailureReason?)null;
        if (refused is { } reason)
        {
            Services.Note(Service, $"buy {productId}: {reason}");
            FrameLoop.Post(() => Fail(productId, reason));
            return;
        }

        var question = string.Format(SystemWindow.Translate("{0} for {1}"), goods ?? product!.Title, product!.PriceText);
        // As in other stores, only a click can buy: the Enter key does nothing.
        Services.Ask(Service, $"{question}\n{SystemWindow.Translate("This store only pretends: no money is taken.")}", highlightsFirst: false,
            ("Buy", () => Sell(product, payload, buyer)),
            ("Payment declined", () => Fail(productId, PurchaseFailureReason.PaymentDeclined)),
            ("Bought before", () => Fail(productId, PurchaseFailureReason.DuplicateTransaction)),
            ("Fail", () => Fail(productId, PurchaseFailureReason.Unknown)),
            ("Cancel", () => Fail(productId, PurchaseFailureReason.UserCancelled)));
    }

    /// <summary>The product was delivered: it can be bought again.</summary>
    public static void Confirm(string productId)
    {
        Services.Note(Service, $"confirm {productId}");
        if (pending.RemoveAll(p => p.Product.Id == productId) > 0)
            Keep();
    }

    static void Sell(StoreProduct product, string payload, string buyer)
    {
        var transaction = Guid.NewGuid().ToString("N");
        var purchase = new Purchase(product, transaction, StoreReceipts.Write(product.Id, transaction, payload), buyer);
        pending.Add(purchase);
        Keep();

        // What was paid must be on disk before anybody hears of it.
        Preferences.Own.WriteThrough();
        Guard.Raise(Purchased, purchase);
    }

    static void Fail(string productId, PurchaseFailureReason reason)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(PurchaseFailed))
            Guard.Run(() => listener(productId, reason));
    }

    static void Keep()
    {
        Preferences.Own.Set(PendingKey, JsonConvert.SerializeObject(pending));
        Preferences.Own.Save();
    }

    internal static void Reset()
    {
        Started = null;
        StartFailed = null;
        Purchased = null;
        PurchaseFailed = null;
        FailsToStart = null;
        Products = [];
        pending = [];
    }
}
