using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Server;

/// <summary>What the stand-in store has signed: this product was paid for in this order, and the client meant this offer or lot by it.</summary>
sealed record StoreReceipt(string OrderId, string ProductId, int OfferId)
{
    /// <summary>The file begins with the key. A checksum follows, which the server doesn't read.</summary>
    const int KeySize = 32;

    /// <summary>None for a text that is no receipt or that the key has not signed. Throws when the key can't be read.</summary>
    public static StoreReceipt? Verify(string? text, string keyPath)
    {
        if (Read<Signed>(Read<Envelope>(text)?.Payload) is not { Json: { } json, Signature: { } signature })
            return null;

        var expected = HMACSHA256.HashData(File.ReadAllBytes(keyPath).AsSpan(0, KeySize), Encoding.UTF8.GetBytes(json));
        if (!CryptographicOperations.FixedTimeEquals(expected, signature))
            return null;

        return Read<Order>(json) is { OrderId: { } orderId, ProductId: { } productId } order && Read<Meant>(order.DeveloperPayload) is { } meant
            ? new StoreReceipt(orderId, productId, meant.DeveloperPayload)
            : null;
    }

    static T? Read<T>(string? json) where T : class
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(json ?? "");
        }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            return null;
        }
    }

    // A receipt is four JSON texts, one inside the other.
    sealed record Envelope(string? Payload);
    sealed record Signed(string? Json, byte[]? Signature);
    sealed record Order(string? OrderId, string? ProductId, string? DeveloperPayload);
    sealed record Meant(int DeveloperPayload);
}
