/*
 * Passes the player's id, named events and payments to the Pellucor SDK. Init opens the SDK with
 * the id known at that time, and SetUserId replaces it later. LogEvent copies its dictionary into
 * the SDK's typed parameters, one Put method for each type.
 */
using System.Globalization;
using PellucorSDK;
using Platform;

namespace Game.Analytics;

/// <summary>The maker's own back end: named events and payments.</summary>
public sealed class PellucorAnalytics : IAnalytics
{
    public void Init(string? id)
    {
        Pellucor.LogEnable = true;
        Log.Write(LogType.Log, $"PellucorAnalytics: Pellucor.AppOpenWithSettings with {id}");
        Pellucor.AppOpenWithSettings(id);
        Pellucor.InitFAQ();
    }

    public void SetUserId(string? id)
    {
        // Null leaves the id that was set before in place.
        if (id == null)
            return;

        Pellucor.GameUserId = id;
        Log.Write(LogType.Log, $"PellucorAnalytics: SetUserId => new id = {id}");
    }

    /// <summary>Floats and enumerations travel as text.</summary>
    public void LogEvent(string eventName, Dictionary<string, object?>? data)
    {
        var parameters = new CustomParams();
        foreach (var (key, value) in data ?? [])
        {
            switch (value)
            {
                // A boxed value matches only its exact type, so a float 0.5 falls to the default
                // and goes out as "0.5", and null as an empty text.
                case int number: parameters.PutInt(key, number); break;
                case long number: parameters.PutLong(key, number); break;
                case double number: parameters.PutDouble(key, number); break;
                case bool flag: parameters.PutBool(key, flag); break;
                default: parameters.PutString(key, Convert.ToString(value, CultureInfo.InvariantCulture)); break;
            }
        }

        Pellucor.SendEvent(eventName, parameters);
    }

    /// <summary>
    /// Price and currency are the store's own; the pack name stands where a product id might be
    /// expected.
    /// </summary>
    public void LogPayment(Purchase purchase, double priceInUSD, string analyticsPackName) =>
        Pellucor.Purchase((double)purchase.Product.Price, purchase.Product.Currency, analyticsPackName, purchase.Transaction, null, null);
}
