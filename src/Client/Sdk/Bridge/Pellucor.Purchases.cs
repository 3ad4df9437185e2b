using System.Globalization;
using Newtonsoft.Json.Linq;
using Platform;

namespace PellucorSDK;

public enum ValidatePurchaseStatus { NotValid = 0, Valid = 1, ValidAlreadySent = 2 }

public delegate void OnValidatePurchase(string? transactionId, ValidatePurchaseStatus status);

// The library's check of store receipts.
public sealed partial class Pellucor
{
    /// <summary>The callbacks that wait for a check, by order id.</summary>
    static readonly Dictionary<string, OnValidatePurchase> callbacks = [];

    /// <summary>The receipt's payload is a JSON text of its own, with the store's data and their signature.</summary>
    public static void ValidatePurchase(Purchase? purchase, OnValidatePurchase? callback)
    {
        if (purchase == null)
        {
            LogError(nameof(ValidatePurchase), "product is null!");
            return;
        }

        try
        {
            var payload = JObject.Parse((string)JObject.Parse(purchase.Receipt)["Payload"]!);
            ValidatePurchaseAndroid((string?)payload["json"], (string?)payload["signature"], callback);
        }
        catch (Exception)
        {
            Log.Write(LogType.Log, $"[Pellucor][{nameof(ValidatePurchase)}] Error!");
        }
    }

    /// <summary>If the check can't be made, the callback gets <see cref="ValidatePurchaseStatus.NotValid"/>.</summary>
    public static void ValidatePurchaseAndroid(string? receipt, string? signature, OnValidatePurchase? callback)
    {
        if (callback == null)
        {
            LogError(nameof(ValidatePurchaseAndroid), "Callback is null!");
            return;
        }

        var orderId = OrderIdOf(receipt);
        var refusal = orderId == null ? "Can't parse receipt!"
            : native == null ? "before validate purchase, you need to call the method \"AppOpen\""
            : signature == null ? "signature is null!"
            : orderId == "" ? "Receipt doesn't contain orderId!"
            : null;
        if (refusal != null)
        {
            LogError(nameof(ValidatePurchaseAndroid), refusal);
            callback(orderId, ValidatePurchaseStatus.NotValid);
            return;
        }

        callbacks[orderId!] = callback;
        native!.Call(MethodNames.ValidatePurchase, receipt, signature);
    }

    /// <summary>A message from the library: the order id and the status, a line each.</summary>
    public void receivePurchaseValidationStatus(string text)
    {
        if (text.Split('\n') is not [var orderId, var status] || !callbacks.Remove(orderId, out var callback))
            return;

        try
        {
            callback(orderId, int.TryParse(status, CultureInfo.InvariantCulture, out var number) ? (ValidatePurchaseStatus)number : 0);
        }
        catch (Exception e)
        {
            Log.Write(LogType.Log, $"[Pellucor][{nameof(receivePurchaseValidationStatus)}] Error:{e.Message}");
        }
    }

    internal static string? OrderIdOf(string? receipt) => SdkJson.TryRead<Receipt>(receipt)?.OrderId;

    sealed record Receipt(string? OrderId);
}
