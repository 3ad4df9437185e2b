using Platform;

namespace PellucorSDK;

/// <summary>The answer of both Google services; a cancel is an error like any other.</summary>
public sealed record GoogleSignInResponse(string? token, bool isError, bool isNetworkError)
{
    public static GoogleSignInResponse CreateSuccessfulResponse(string token) => new(token, isError: false, isNetworkError: false);
    public static GoogleSignInResponse CreateNetworkErrorResponse() => new(null, isError: true, isNetworkError: true);
    public static GoogleSignInResponse CreateErrorResponse() => new(null, isError: true, isNetworkError: false);
}

public sealed class GoogleSignInPromise : Promise<GoogleSignInResponse>
{
    public void SendToken(string token) => Resolve(GoogleSignInResponse.CreateSuccessfulResponse(token));
    public void SendNetworkError() => Resolve(GoogleSignInResponse.CreateNetworkErrorResponse());
    public void SendCancelled() => SendError();
    public void SendError() => Resolve(GoogleSignInResponse.CreateErrorResponse());
}

public interface IGoogleSignInService
{
    GoogleSignInPromise Login();
}

public sealed class GoogleSignInService : IGoogleSignInService
{
    public GoogleSignInService(string webClientId)
    {
        if (SignIn.Google.IsConfigured)
            Log.Write(LogType.Error, "Ignoring new GoogleSignIn Configuration because it has been already set");
        else
            SignIn.Google.Configure($"client \"{webClientId}\", server auth code, e-mail");
    }

    public GoogleSignInPromise Login()
    {
        ClearCache();
        var (promise, asking) = (new GoogleSignInPromise(), SignIn.Google.Ask());
        asking.Finished += () => OnAnswer(promise, asking.Result);
        promise.Done(() =>
        {
            if (!asking.IsDone)
                asking.Stop();
        });
        return promise;
    }

    /// <summary>Signs out, so that the player is asked for an account again.</summary>
    static void ClearCache() => SignIn.Google.SignOut();

    static void OnAnswer(GoogleSignInPromise promise, SignInAnswer? answer)
    {
        switch (answer?.Outcome)
        {
            case SignInOutcome.Success:
                SdkLog.OrvellIdDebug.LogDebug($"GoogleSignIn Success User: {answer.UserName}");
                promise.SendToken(answer.Token);
                if (Device.Kind == DeviceKind.Android)
                    ClearCache();
                break;
            case SignInOutcome.Cancelled or null:
                SdkLog.OrvellIdDebug.LogDebug("GoogleSignIn Cancelled");
                promise.SendCancelled();
                break;
            default:
                SdkLog.OrvellIdDebug.LogDebug($"GoogleSignIn Failed Status: {answer.Outcome} Message: no sign-in");
                if (answer.Outcome == SignInOutcome.NoNetwork)
                    promise.SendNetworkError();
                else
                    promise.SendError();
                break;
        }
    }
}

public sealed class GoogleSignInRequestController(IWindowManager windowManager, IGoogleSignInService service)
    : LoginRequestController<GoogleSignInResponse>(windowManager, () => Ask(windowManager, service), answer => answer.isNetworkError)
{
    static IPromise<GoogleSignInResponse> Ask(IWindowManager windowManager, IGoogleSignInService service)
    {
        var answer = service.Login();
        return CancelledByTap(windowManager, answer, answer.SendCancelled);
    }
}

public sealed class GoogleLoginServiceController(OverlayController overlay, IGoogleSignInService service)
    : LoginServiceController(overlay, OrvellIdConstants.SERVICE_TYPE_GOOGLE)
{
    public override IPromise<string?> GetLinkToken() => new GoogleSignInRequestController(Overlay.CurrentWindowManager, service).Select(answer => answer.token);
    public override IServerRequest<ServiceAuthResponseData> Auth(string linkToken) => Server.GoogleAuth(linkToken);
    public override IServerRequest<UserServiceData> LinkService(string linkToken) => Server.LinkGoogle(linkToken);
}
