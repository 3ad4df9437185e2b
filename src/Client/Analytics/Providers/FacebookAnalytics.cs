/*
 * Forwards payments and a fixed choice of milestones to the Facebook SDK. Init starts the SDK and
 * then activates the app; it makes no use of the id, and SetUserId keeps the interface's empty
 * default, so the player's id isn't passed on here. Milestones go through the appEvents table,
 * payments straight to logPurchase.
 */
using Platform;
using Shared.Types.Enums;

namespace Game.Analytics;

/// <summary>The social network's app events: payments, and the few milestones that it has a standard name for.</summary>
public sealed class FacebookAnalytics : IAnalytics
{
    public const string Service = "Facebook";

    /// <summary>
    /// Most names don't describe their milestone: Watched10Ads arrives as fb_mobile_search. Whoever
    /// reads the reports needs this table, and changing a name splits the event's statistics.
    /// </summary>
    static readonly Dictionary<AnalyticsEvent, string> appEvents = new()
    {
        [AnalyticsEvent.Deposit1] = "fb_mobile_initiated_checkout",
        [AnalyticsEvent.Deposit2] = "fb_mobile_achievement_unlocked",
        [AnalyticsEvent.InstallDaySession3] = "fb_mobile_level_achieved",
        [AnalyticsEvent.TutorialComplete] = "fb_mobile_tutorial_completion",
        [AnalyticsEvent.Watched5Ads] = "fb_mobile_content_view",
        [AnalyticsEvent.Watched10Ads] = "fb_mobile_search",
        [AnalyticsEvent.Watched15Ads] = "fb_mobile_add_to_wishlist",
    };

    readonly NativeClass sdk = new(Service);

    public void Init(string? id)
    {
        sdk.Call("init");
        sdk.Call("activateApp");
    }

    public void LogSpecialEvent(AnalyticsEvent analyticsEvent)
    {
        // A milestone without an entry is silently skipped.
        if (appEvents.TryGetValue(analyticsEvent, out var name))
            Services.Note(Service, name);
    }

    public void LogPayment(Purchase purchase, double priceInUSD, string analyticsPackName)
    {
        var product = purchase.Product;
        Dictionary<string, object> data = purchase.Receipt == "" ? [] : new() { ["receipt"] = purchase.Receipt };
        data["transactionID"] = purchase.Transaction;
        data["id"] = product.Id;
        data["storeSpecificId"] = product.Id;
        data["description"] = product.Description;
        data["title"] = product.Title;
        data["price"] = product.PriceText;
        data["currencyCode"] = product.Currency;
        // The amount goes as a number with its currency; the data holds the formatted price text.
        sdk.Call("logPurchase", (float)product.Price, product.Currency, data);
    }
}
