namespace PellucorSDK;

public sealed record InitRequestData(
    short applicationId, byte platformId, string? deviceId, string? advertisingId, string? locale, string? token,
    string? googlePlayToken, string? gameCenterToken, bool forceReturn);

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

/// <summary>The calls of the account service. Each is handed out unsent.</summary>
public sealed class OrvellIdServer(string baseUrl, short applicationId, IServerRequestFactory factory)
{
    string? token;

    public void SetToken(string? value) => token = value;

    public IServerRequest<InitResponseData> Init(bool forceReturn) => factory.CreatePostRequest<InitRequestData, InitResponseData>(
        baseUrl + "v1/init",
        new(applicationId, Pellucor.GetPlatformId(), NativeManager.GetDeviceId(), NativeManager.GetAdvertiseId(), null, token, null, null, forceReturn));
}
