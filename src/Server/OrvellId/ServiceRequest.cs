namespace Server.OrvellId;

/// <summary>All that the calls of the account service may send; each reads its own members.</summary>
sealed class ServiceRequest
{
    public short ApplicationId { get; init; }
    public string? DeviceId { get; init; }
    public string? Token { get; init; }
    public bool ForceReturn { get; init; }
    public bool LogOutFromAllDevices { get; init; }

    public string? Email { get; init; }
    public string? LinkToken { get; init; }
    public string? RequestId { get; init; }

    /// <summary>The number from a letter, or the proof of an outside service.</summary>
    public string? Code { get; init; }

    public string? FacebookToken { get; init; }
    public PlayerSignature? TeamPlayerSignature { get; init; }
    public string? ServiceId { get; init; }
    public string? Type { get; init; }

    public sealed record PlayerSignature(string? PlayerId, string? Signature);
}

/// <summary>The codes of its refusals. With <see cref="TooManyWrongCodes"/> the message is the number of minutes to wait.</summary>
enum ServiceError
{
    InvalidInput = 1, RequestExpired = 2, CodeNotValid = 3, CodeExpired = 4, FacebookTokenNotValid = 6, InvalidToken = 7,
    AnotherServiceAccountLinked = 8, LinkedToAnotherUser = 9, AppleTokenNotValid = 10, TooManyWrongCodes = 11,
    GoogleTokenNotValid = 20,
}
