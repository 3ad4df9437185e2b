namespace Game.Net;

/// <summary>When the server refuses a call's token, signs in anew and sends the call once more. The caller notices nothing.</summary>
public sealed class UnauthorizedHandler(ServerAuthorizationController authorization, RemoteRequest remote) : Handler
{
    public override async Task<Response> OnReceive(Response response)
    {
        if (response.ResponseCode != ResponseStatusCode.Unauthorized || !response.Request.CanSignInAgain)
            return response;

        var signedIn = new TaskCompletionSource<bool>();
        var waiting = remote.Lifetime.DefineNested();
        waiting.Lifetime.AddAction(() => signedIn.TrySetCanceled());
        authorization.GuestAuthorization().Subscribe(result => signedIn.TrySetResult(result.IsSuccess));

        var isSignedIn = await signedIn.Task;
        waiting.Terminate();
        if (!isSignedIn)
            return response;

        response.Request.IsReplay = true;
        var replayed = await remote.RequestOnly(response.Request);
        replayed.HasPassed = true;
        return replayed;
    }
}
