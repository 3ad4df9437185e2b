namespace PellucorSDK;

// What the account service is sent and what it answers, member for member as on the wire.

public sealed record InitRequestData(
    short applicationId, byte platformId, string? deviceId, string? advertisingId, string? locale, string? token,
    string? googlePlayToken, string? gameCenterToken, bool forceReturn);

public sealed record UserRequestData(string? token, bool forceReturn);
public sealed record AuthRequestData(string email, short applicationId, byte platformId, string? locale, string? token, string? linkToken);
public sealed record SubmitCodeRequestData(string? requestId, uint code);
public sealed record LogOutRequestData(string? token, bool logOutFromAllDevices, string? deviceId, string? advertisingId, string? locale);
public sealed record FacebookAuthRequestData(string facebookToken, short applicationId, byte platformId, string? locale);
public sealed record ServiceAuthRequestData(string code, short applicationId, byte platformId, string? locale);

public sealed record GameCenterAuthRequestData(
    short applicationId, byte platformId, string? locale, string? displayName, GameCenterSignature teamPlayerSignature,
    GameCenterSignature? playerSignatureDeprecated);

public sealed record LinkFacebookRequestData(string? token, string facebookToken);
public sealed record LinkServiceRequestData(string? token, string code);
public sealed record LinkGameCenterRequestData(
    string? token, string? displayName, GameCenterSignature teamPlayerSignature, GameCenterSignature? playerSignatureDeprecated);
public sealed record UnlinkServiceRequestData(string? token, string? serviceId, string type);

public class UserResponseData
{
    public long id;
    public short applicationId;
    public string? token, email;
    public List<UserApplicationData>? applications;
    public List<UserServiceData>? links;

    /// <summary>The device's copy of the account is right; only the token is sent.</summary>
    public bool cached;
}

public sealed class InitResponseData : UserResponseData
{
    public bool isRegistered;
}

public sealed class ServiceAuthResponseData : UserResponseData
{
    /// <summary>Comes in place of an account when the outside account belongs to none yet.</summary>
    public string? linkToken;
}

public sealed record AuthResponseData(string? requestId);

/// <summary>The way back into the account that was left, and the guest that takes its place.</summary>
public sealed record LogOutResponseData(string? recoveryToken, long id, string? token);
