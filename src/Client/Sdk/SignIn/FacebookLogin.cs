using Platform;

namespace PellucorSDK;

public sealed record FacebookTokenResponse(string? token, bool isError, bool isCancelled)
{
    public static FacebookTokenResponse CreateSuccessfulResponse(string token) => new(token, isError: false, isCancelled: false);
    public static FacebookTokenResponse CreateCancelledResponse() => new(null, isError: true, isCancelled: true);
    public static FacebookTokenResponse CreateErrorResponse() => new(null, isError: true, isCancelled: false);
}

/// <summary>The game owns the sign-in to Facebook, and tells here how it ended. The first answer counts.</summary>
public interface IFacebookTokenCallback
{
    void SendToken(string token);
    void SendCancelled();
    void SendError();
}

public sealed class FacebookTokenPromise : Promise<FacebookTokenResponse>, IFacebookTokenCallback
{
    public void SendToken(string token) => Resolve(FacebookTokenResponse.CreateSuccessfulResponse(token));
    public void SendCancelled() => Resolve(FacebookTokenResponse.CreateCancelledResponse());
    public void SendError() => Resolve(FacebookTokenResponse.CreateErrorResponse());
}

public sealed class FacebookTokenRequest(IOrvellIdOverlayListener? listener)
{
    public FacebookTokenPromise Send()
    {
        var promise = new FacebookTokenPromise();
        if (listener != null)
            listener.OnFacebookLoginRequired(promise);
        else
            promise.SendCancelled();
        return promise;
    }
}

/// <summary>The game does not tell a lost network from other failures, so each of them may be tried again.</summary>
public sealed class FacebookTokenRequestController(IWindowManager windowManager, FacebookTokenRequest request)
    : LoginRequestController<FacebookTokenResponse>(windowManager, () => Ask(windowManager, request), answer => answer is { isError: true, isCancelled: false })
{
    static IPromise<FacebookTokenResponse> Ask(IWindowManager windowManager, FacebookTokenRequest request)
    {
        var answer = request.Send();
        return Device.Kind == DeviceKind.Desktop ? answer : CancelledByTap(windowManager, answer, answer.SendCancelled);
    }
}

public sealed class FacebookLoginServiceController(OverlayController overlay) : LoginServiceController(overlay, OrvellIdConstants.SERVICE_TYPE_FACEBOOK)
{
    public override IPromise<string?> GetLinkToken() => Overlay.CreateFacebookTokenRequestController().Select(answer => answer.token);
    public override IServerRequest<ServiceAuthResponseData> Auth(string linkToken) => Server.FacebookAuth(linkToken);
    public override IServerRequest<UserServiceData> LinkService(string linkToken) => Server.LinkFacebook(linkToken);
    public override void SignOut() => Overlay.OnFacebookUnlinked();
}
