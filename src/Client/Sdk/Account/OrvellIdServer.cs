namespace PellucorSDK;

/// <summary>The calls of the account service. Each is handed out unsent, with the token of the moment in which it was made.</summary>
public sealed class OrvellIdServer(string baseUrl, short applicationId, IServerRequestFactory factory)
{
    string? token;

    public static byte GetPlatformId() => Pellucor.GetPlatformId();
    public static string? GetDeviceId() => NativeManager.GetDeviceId();
    public static string? GetAdvertiseId() => NativeManager.GetAdvertiseId();

    /// <summary>The native library tells none.</summary>
    public static string? GetLocale() => null;

    public void SetToken(string? value) => token = value;

    public IServerRequest<InitResponseData> Init(bool forceReturn) =>
        Post<InitResponseData>("init",
            new InitRequestData(applicationId, GetPlatformId(), GetDeviceId(), GetAdvertiseId(), GetLocale(), token, null, null, forceReturn));

    /// <param name="userToken">That of an account, or the one that was saved when it was left.</param>
    public IServerRequest<UserResponseData> GetMyUser(string? userToken, bool forceReturn) =>
        Post<UserResponseData>("me", new UserRequestData(userToken, forceReturn));

    public IServerRequest<AuthResponseData> Auth(string email, string? linkToken) =>
        Post<AuthResponseData>("auth", new AuthRequestData(email, applicationId, GetPlatformId(), GetLocale(), token, linkToken));

    public IServerRequest<UserResponseData> SubmitCode(string? requestId, uint code) =>
        Post<UserResponseData>("code", new SubmitCodeRequestData(requestId, code));

    public IServerRequest<LogOutResponseData> LogOut(bool logOutFromAllDevices) =>
        Post<LogOutResponseData>("logout", new LogOutRequestData(token, logOutFromAllDevices, GetDeviceId(), GetAdvertiseId(), GetLocale()));

    public IServerRequest<ServiceAuthResponseData> FacebookAuth(string facebookToken) =>
        Post<ServiceAuthResponseData>("facebook", new FacebookAuthRequestData(facebookToken, applicationId, GetPlatformId(), GetLocale()));

    public IServerRequest<ServiceAuthResponseData> GoogleAuth(string googleToken) => ServiceAuth("google", googleToken);
    public IServerRequest<ServiceAuthResponseData> GooglePlayAuth(string googleToken) => ServiceAuth("googleplay", googleToken);
    public IServerRequest<ServiceAuthResponseData> AppleAuth(string appleToken) => ServiceAuth("apple", appleToken);

    public IServerRequest<ServiceAuthResponseData> GameCenterAuth(GameCenterCredentials credentials) => Post<ServiceAuthResponseData>(
        "gamecenter",
        new GameCenterAuthRequestData(
            applicationId, GetPlatformId(), GetLocale(), credentials.displayName, credentials.teamPlayerSignature, credentials.playerSignatureDeprecated));

    public IServerRequest<UserServiceData> LinkFacebook(string facebookToken) =>
        Post<UserServiceData>("facebook-link", new LinkFacebookRequestData(token, facebookToken));
    public IServerRequest<UserServiceData> LinkGoogle(string googleToken) => LinkService("google-link", googleToken);
    public IServerRequest<UserServiceData> LinkGooglePlay(string googleToken) => LinkService("googleplay-link", googleToken);
    public IServerRequest<UserServiceData> LinkApple(string appleToken) => LinkService("apple-link", appleToken);

    public IServerRequest<UserServiceData> LinkGameCenter(GameCenterCredentials credentials) => Post<UserServiceData>(
        "gamecenter-link", new LinkGameCenterRequestData(
            token, credentials.displayName, credentials.teamPlayerSignature, credentials.playerSignatureDeprecated));

    public IServerRequest<object> UnlinkService(string? serviceId, string type) =>
        Post<object>("service-unlink", new UnlinkServiceRequestData(token, serviceId, type));

    IServerRequest<ServiceAuthResponseData> ServiceAuth(string path, string code) =>
        Post<ServiceAuthResponseData>(path, new ServiceAuthRequestData(code, applicationId, GetPlatformId(), GetLocale()));

    IServerRequest<UserServiceData> LinkService(string path, string code) => Post<UserServiceData>(path, new LinkServiceRequestData(token, code));

    IServerRequest<TResp> Post<TResp>(string path, object data) => factory.CreatePostRequest<object, TResp>($"{baseUrl}v1/{path}", data);
}
