using Newtonsoft.Json;
using Platform;

namespace PellucorSDK;

/// <summary>Offered to authors: for devices with Game Center, the credentials or the reason why there are none.</summary>
public sealed record GameCenterCredentialsResponse(GameCenterCredentials? credentials, bool isNetworkError, string? error)
{
    public static GameCenterCredentialsResponse CreateSuccessfulResponse(GameCenterCredentials credentials) => new(credentials, isNetworkError: false, null);
    public static GameCenterCredentialsResponse CreateNetworkErrorResponse(string? error) => new(null, isNetworkError: true, error);
    public static GameCenterCredentialsResponse CreateErrorResponse(string? error) => new(null, isNetworkError: false, error);
}

/// <summary>Offered to authors: for devices with Game Center, asks for the credentials.</summary>
public interface IGameCenterLoginService
{
    IPromise<GameCenterCredentialsResponse> Login();
}

/// <summary>Offered to authors: for devices with Game Center, asks for the credentials and logs how it went.</summary>
public sealed class GameCenterLoginService : IGameCenterLoginService
{
    public IPromise<GameCenterCredentialsResponse> Login()
    {
        var request = new GameCenterCredentialsRequest();
        request.Done(answer => SdkLog.OrvellIdDebug.LogDebug(answer.credentials == null ? $"GCIdentity error: {answer.error}" : "GCIdentity success"));
        return request;
    }
}

/// <summary>Offered to authors: signs the local player in if need be, and gathers both signatures; the older kind may be missing.</summary>
public sealed class GameCenterCredentialsRequest : Promise<GameCenterCredentialsResponse>
{
    public GameCenterCredentialsRequest()
    {
        if (SignIn.GameCenter.IsSignedIn)
        {
            RequestSignatures();
            return;
        }

        var asking = SignIn.GameCenter.Ask();
        asking.Finished += () =>
        {
            if (SignIn.GameCenter.IsSignedIn)
                RequestSignatures();
            else
                Resolve(GameCenterCredentialsResponse.CreateErrorResponse($"{asking.Result!.Outcome}"));
        };
    }

    void RequestSignatures() => new GameCenterIdentityRequest(isDeprecated: false).Done(team =>
    {
        if (team.signature is { } signature)
            new GameCenterIdentityRequest(isDeprecated: true).Done(older =>
                Resolve(GameCenterCredentialsResponse.CreateSuccessfulResponse(new(SignIn.GameCenter.Current?.UserName, signature, older.signature))));
        else if (team.isNetworkError)
            Resolve(GameCenterCredentialsResponse.CreateNetworkErrorResponse(team.error));
        else
            Resolve(GameCenterCredentialsResponse.CreateErrorResponse(team.error));
    });
}

/// <summary>Offered to authors: for devices with Game Center, the windows around a sign-in.</summary>
public sealed class GameCenterLoginRequestController(IWindowManager windowManager, IGameCenterLoginService service)
    : LoginRequestController<GameCenterCredentialsResponse>(windowManager, service.Login, answer => answer.isNetworkError);

/// <summary>Offered to authors: for devices with Game Center, signs in to an account and links it. The link token is the credentials as JSON.</summary>
public sealed class GameCenterLoginServiceController(OverlayController overlay, IGameCenterLoginService service)
    : LoginServiceController(overlay, OrvellIdConstants.SERVICE_TYPE_GAME_CENTER)
{
    public override IPromise<string?> GetLinkToken() => new GameCenterLoginRequestController(Overlay.CurrentWindowManager, service)
        .Select(answer => answer.credentials == null ? null : JsonConvert.SerializeObject(answer.credentials));

    public override IServerRequest<ServiceAuthResponseData> Auth(string linkToken) => Server.GameCenterAuth(Parse(linkToken));
    public override IServerRequest<UserServiceData> LinkService(string linkToken) => Server.LinkGameCenter(Parse(linkToken));

    static GameCenterCredentials Parse(string linkToken) => JsonConvert.DeserializeObject<GameCenterCredentials>(linkToken)!;
}
