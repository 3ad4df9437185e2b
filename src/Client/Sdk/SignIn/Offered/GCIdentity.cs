using System.Globalization;
using Platform;

namespace GCIdentityPlugin;

/// <summary>
/// Offered to authors: the plugin that signs who the local player of Game Center is. It answers by a message to the scene object whose name it is given.
/// </summary>
public sealed record GCIdentity(string methodType, string playerId, string publicKey, string signature, string salt, ulong timestamp)
{
    public static void GenerateIdentity(string receiver) => Generate(receiver, "team");
    public static void GenerateIdentityDeprecated(string receiver) => Generate(receiver, "player");

    /// <summary>None for a text that is too short or has no time.</summary>
    public static GCIdentity? Parse(string text) =>
        text.Split(';') is [var method, var player, var key, var signature, var salt, var time, ..]
            && ulong.TryParse(time, CultureInfo.InvariantCulture, out var timestamp)
            ? new(method, player, key, signature, salt, timestamp)
            : null;

    static void Generate(string receiver, string method)
    {
        if (Device.Kind == DeviceKind.Apple && SignIn.GameCenter.Current is { } player)
            NativeClass.Report(receiver, "OnIdentitySuccess",
                $"{method};{player.UserId};;{player.Token};;{new DateTimeOffset(Clock.Utc).ToUnixTimeMilliseconds()}");
        else
            Scene.Find(receiver)?.Send("OnIdentityError", "Platform is not supported");
    }
}

/// <summary>Offered to authors: for devices with Game Center, why the plugin gave no proof. The code is 0 when it named none.</summary>
public sealed record GCIdentityError(long code, string description)
{
    public const long ERROR_CODE_NETWORK_CONNECTION_LOST = -1005, ERROR_CODE_NOT_CONNECTED_TO_INTERNET = -1009;

    public bool IsNetworkError => code is ERROR_CODE_NETWORK_CONNECTION_LOST or ERROR_CODE_NOT_CONNECTED_TO_INTERNET;

    public static GCIdentityError Parse(string text) => text.Split(';') is [var number, var description, ..]
        ? new(long.TryParse(number, CultureInfo.InvariantCulture, out var code) ? code : 0, description)
        : new(0, text);
}
