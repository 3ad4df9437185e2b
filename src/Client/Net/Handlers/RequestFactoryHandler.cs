namespace Game.Net;

/// <summary>Gives each call a stage of its own, from its way out until its answer is back.</summary>
public sealed class RequestFactoryHandler(Func<IHandler> factory) : Handler
{
    readonly Dictionary<int, IHandler> handlers = [];

    public override Task<Request> OnRequest(Request request)
    {
        var handler = handlers[request.RequestId] = factory();
        return handler.OnRequest(request);
    }

    public override Task<Response> OnReceive(Response response) =>
        handlers.Remove(response.RequestId, out var handler) ? handler.OnReceive(response) : Task.FromResult(response);
}

/// <summary>When the server refuses a call's token, signs in anew and sends the call once more. The caller notices nothing.</summary>
public sealed class UnauthorizedHandler(ServerAuthorizationController authorization, RemoteRequest remote) : Handler
{
    public override async Task<Response> OnReceive(Response response)
    {
        if (response.ResponseCode != ResponseStatusCode.Unauthorized || !response.Request.CanSignInAgain) return response;

        var signedIn = new TaskCompletionSource<bool>();
        var waiting = remote.Lifetime.DefineNested();
        waiting.Lifetime.AddAction(() => signedIn.TrySetCanceled());
        authorization.GuestAuthorization().Subscribe(result => signedIn.TrySetResult(result.IsSuccess));

        var isSignedIn = await signedIn.Task;
        waiting.Terminate();
        if (!isSignedIn) return response;

        response.Request.IsReplay = true;
        var replayed = await remote.RequestOnly(response.Request);
        replayed.HasPassed = true;
        return replayed;
    }
}
