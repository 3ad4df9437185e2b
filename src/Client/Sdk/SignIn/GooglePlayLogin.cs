using Platform;

namespace PellucorSDK;

public interface IGooglePlayLoginService
{
    IPromise<GoogleSignInResponse> Login();
    void SignOut();
}

public sealed class GooglePlayLoginService : IGooglePlayLoginService
{
    public IPromise<GoogleSignInResponse> Login() => new GooglePlayLoginRequest();

    public void SignOut()
    {
        if (SignIn.GooglePlay.IsSignedIn)
            SignIn.GooglePlay.SignOut();
    }
}

/// <summary>Only a new sign-in brings a code: a player who is signed in already is signed out first.</summary>
public sealed class GooglePlayLoginRequest : Promise<GoogleSignInResponse>
{
    public GooglePlayLoginRequest()
    {
        var games = SignIn.GooglePlay;
        if (games.IsSignedIn)
            games.SignOut();
        games.Configure("e-mail, server auth code");
        var asking = games.Ask();
        asking.Finished += () => OnAnswer(asking.Result!);
    }

    void OnAnswer(SignInAnswer answer)
    {
        var isSignedIn = answer.Outcome == SignInOutcome.Success;
        SdkLog.OrvellIdDebug.LogDebug($"Google Play Games authention result: {answer.Outcome} authenticated: {isSignedIn}");
        if (isSignedIn)
            SdkLog.OrvellIdDebug.LogDebug($"Google Play Games player: {answer.UserId}");
        Resolve(answer.Outcome switch
        {
            SignInOutcome.Success => GoogleSignInResponse.CreateSuccessfulResponse(answer.Token),
            SignInOutcome.NoNetwork => GoogleSignInResponse.CreateNetworkErrorResponse(),
            _ => GoogleSignInResponse.CreateErrorResponse(),
        });
    }
}

public sealed class GooglePlayLoginRequestController(IWindowManager windowManager, IGooglePlayLoginService service)
    : LoginRequestController<GoogleSignInResponse>(windowManager, service.Login, answer => answer.isNetworkError);

public sealed class GooglePlayLoginServiceController(OverlayController overlay, IGooglePlayLoginService service)
    : LoginServiceController(overlay, OrvellIdConstants.SERVICE_TYPE_GOOGLE_PLAY)
{
    public override IPromise<string?> GetLinkToken() =>
        new GooglePlayLoginRequestController(Overlay.CurrentWindowManager, service).Select(answer => answer.token);
    public override IServerRequest<ServiceAuthResponseData> Auth(string linkToken) => Server.GooglePlayAuth(linkToken);
    public override IServerRequest<UserServiceData> LinkService(string linkToken) => Server.LinkGooglePlay(linkToken);

    public override void SignOut()
    {
        service.SignOut();
        Overlay.OnGooglePlayGamesUnlinked();
    }
}
