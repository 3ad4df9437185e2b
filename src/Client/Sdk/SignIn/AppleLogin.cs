using Platform;

namespace PellucorSDK;

public sealed record AppleSignInResponse(string? token, bool isError)
{
    public static AppleSignInResponse CreateSuccessfulResponse(string token) => new(token, isError: false);
    public static AppleSignInResponse CreateErrorResponse() => new(null, isError: true);
}

public interface IAppleSignInService
{
    IPromise<AppleSignInResponse> Login();
}

public sealed class AppleSignInService : IAppleSignInService
{
    public IPromise<AppleSignInResponse> Login() => new AppleSignInRequest();
}

/// <summary>This service tells only whether it worked: a cancel and a lost network are failures like any other.</summary>
public sealed class AppleSignInRequest : Promise<AppleSignInResponse>
{
    public AppleSignInRequest()
    {
        SignIn.Apple.Configure("e-mail");
        var asking = SignIn.Apple.Ask();
        asking.Finished += () => OnAnswer(asking.Result!);
    }

    void OnAnswer(SignInAnswer answer)
    {
        SdkLog.OrvellIdDebug.LogDebug(answer.Outcome == SignInOutcome.Success
            ? $"AppleSignIn Success User: {answer.UserId}"
            : $"AppleSignIn Error Code: {(int)answer.Outcome} Reason: {answer.Outcome} Description: no sign-in");
        Resolve(answer.Token != "" ? AppleSignInResponse.CreateSuccessfulResponse(answer.Token) : AppleSignInResponse.CreateErrorResponse());
    }
}

public sealed class AppleLoginServiceController(OverlayController overlay, IAppleSignInService service)
    : LoginServiceController(overlay, OrvellIdConstants.SERVICE_TYPE_APPLE_ID)
{
    public override IPromise<string?> GetLinkToken() => service.Login().Select(answer => answer.token);
    public override IServerRequest<ServiceAuthResponseData> Auth(string linkToken) => Server.AppleAuth(linkToken);
    public override IServerRequest<UserServiceData> LinkService(string linkToken) => Server.LinkApple(linkToken);
}
