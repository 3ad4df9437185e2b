using Platform;
using Shared.Types.Enums;

namespace Game.Analytics;

/// <summary>An outside service that takes reports. Each takes only some kinds; for the others it does nothing.</summary>
public interface IAnalytics
{
    bool IsActive => true;

    /// <param name="id">The player's analytics id; none while there is none.</param>
    void Init(string? id);

    void SetUserId(string? id) { }
    void LogEvent(string eventName, Dictionary<string, object?>? data) { }
    void LogPayment(Purchase purchase, double priceInUSD, string analyticsPackName) { }
    void LogSpecialEvent(AnalyticsEvent analyticsEvent) { }
    void OnApplicationQuit() { }
}
