namespace PellucorSDK;

/// <summary>Runs a request with the overlay's windows: it stays pending while the player reads of an error, or may still try again.</summary>
public sealed class ServerRequestController<T> : Promise<ServerResponse<T>>
{
    readonly IWindowManager windowManager;
    readonly IServerRequest<T> serverRequest;
    readonly bool cancelable;

    /// <summary>Sends at once.</summary>
    public ServerRequestController(IWindowManager windowManager, IServerRequest<T> serverRequest, bool cancelable)
    {
        this.windowManager = windowManager;
        this.serverRequest = serverRequest;
        this.cancelable = cancelable;
        Send();
    }

    void Send() => serverRequest.Send().Done(response =>
    {
        if (response.internalClientError is { } error)
            windowManager.OpenErrorWindow(error, () => Resolve(response));
        else if (response.isError)
            windowManager.OpenNoConnectionWindow(cancelable, Send, () => Resolve(response));
        else
            Resolve(response);
    });
}

/// <summary>Signs the device out of an outside service whose proof the server has refused, so that the next try brings a new one.</summary>
public sealed class SocialServerRequestDecorator<T>(IServerRequest<T> other, ILoginServiceController loginServiceController) : IServerRequest<T>
{
    public IPromise<ServerResponse<T>> Send()
    {
        var promise = other.Send();
        promise.Done(response =>
        {
            if (response.internalClientError != null)
                loginServiceController.SignOut();
        });
        return promise;
    }
}
