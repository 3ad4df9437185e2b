/*
 * Starts the native AppsFlyer SDK and passes it the player's id, while milestones and payments
 * become named events with text parameters. Init has to come before SetUserId, which otherwise
 * does nothing. LogSpecialEvent and LogPayment both end in SendRichEvent, which is static and
 * doesn't look at the inited flag.
 */
using System.Globalization;
using Platform;
using Shared.Types.Enums;

namespace Game.Analytics;

/// <summary>The service that tells which advert brought a player: milestones and payments.</summary>
public sealed class AppsflyerAnalytics : IAnalytics
{
    public const string Service = "AppsFlyer";

    readonly NativeClass sdk = new(Service);
    bool inited;

    public static void SendRichEvent(string eventName, Dictionary<string, string>? data = null) =>
        Services.Note(Service, $"{eventName}: {string.Join(", ", (data ?? []).Select(entry => $"{entry.Key}={entry.Value}"))}");

    public void Init(string? id)
    {
        sdk.Call("setAppId", SettingsHelper.BundleId);
        sdk.Call("init", SettingsHelper.AppsFlyerDevKey);
        sdk.Call("trackAppLaunch");
        Log.Write(LogType.Log, "AppsFlyer Inited");
        // Set last, so if a call above throws, SetUserId stays switched off.
        inited = true;
    }

    public void SetUserId(string? id)
    {
        // An id that arrives before Init is dropped, not kept for later.
        if (id != null && inited)
            sdk.Call("setCustomerUserId", id);
    }

    public void LogSpecialEvent(AnalyticsEvent analyticsEvent)
    {
        Log.Write(LogType.Log, $" #### {nameof(AppsflyerAnalytics)}: LogSpecialEvent => {analyticsEvent}");
        SendRichEvent($"{analyticsEvent}");
    }

    /// <summary>
    /// Revenue is the store price in the product's own currency, so the two entries belong
    /// together. The invariant culture keeps a decimal point on every device: 4.99, not 4,99.
    /// </summary>
    public void LogPayment(Purchase purchase, double priceInUSD, string analyticsPackName) => SendRichEvent("af_purchase", new()
    {
        ["af_content_id"] = purchase.Product.Id,
        ["af_revenue"] = purchase.Product.Price.ToString(CultureInfo.InvariantCulture),
        ["af_content_type"] = "store",
        ["af_currency"] = purchase.Product.Currency,
        ["af_order_id"] = purchase.Transaction,
    });
}
