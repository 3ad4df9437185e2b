using Newtonsoft.Json;

namespace Platform;

/// <summary>The stand-in store's proof of a purchase. A program that can read the store's key can check it; the game's server does.</summary>
static class StoreReceipts
{
    /// <summary>A JSON text whose payload is one too: the facts of the purchase, again as a JSON text, and their signature.</summary>
    public static string Write(string productId, string orderId, string developerPayload)
    {
        var json = JsonConvert.SerializeObject(new { orderId, productId, developerPayload, purchaseTime = Clock.Utc });
        var signature = Convert.ToBase64String(Services.Sign(json));
        return JsonConvert.SerializeObject(new { TransactionID = orderId, Payload = JsonConvert.SerializeObject(new { json, signature }) });
    }
}
