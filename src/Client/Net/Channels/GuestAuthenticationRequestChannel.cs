using Shared.Protocol.Identity;

namespace Game.Net;

/// <summary>
/// Lets one call through at a time. After a 401 it holds all others back until a sign-in has succeeded or failed; each then leaves with the token
/// of that moment, so one sign-in serves them all.
/// </summary>
public sealed class GuestAuthenticationRequestChannel : IChannel
{
    readonly Lifetime lifetime;
    readonly IChannel next;
    readonly ServerAuthorizationController authorization;
    readonly Queue<Packet> queue = [];
    Status status;
    Request? current;

    public GuestAuthenticationRequestChannel(Lifetime lifetime, IChannel next, ServerAuthorizationController authorization)
    {
        (this.lifetime, this.next, this.authorization) = (lifetime, next, authorization);
        lifetime.AddAction(() =>
        {
            while (queue.TryDequeue(out var packet)) packet.Response.TrySetResult(Response.Fail(packet.Request));
        });
    }

    enum Status
    {
        Default = 0, WaitAuthorization = 1,
    }

    public Task<Response> Send(Request request)
    {
        if (request.RequestType == typeof(GuestAuthenticationRequest)) return SignIn(request);

        var packet = new Packet(new TaskCompletionSource<Response>(), request);
        queue.Enqueue(packet);
        SendNext();
        return packet.Response.Task;
    }

    /// <summary>
    /// Goes past the queue. The signal tells of a success only, so a failure is taken from the answer; both are listened for before the answer
    /// travels on, or the held calls would wait for ever.
    /// </summary>
    Task<Response> SignIn(Request request)
    {
        var waiting = lifetime.DefineNested();
        void Open()
        {
            if (waiting.IsTerminated) return;

            waiting.Terminate();
            if (status == Status.WaitAuthorization) current = null;
            status = Status.Default;
            SendNext();
        }

        authorization.OnAuthorized.Subscribe(waiting.Lifetime, _ => Open());
        (request.Response as IAsyncResponse<AuthenticationResponse>)?.Subscribe(result =>
        {
            if (!result.IsSuccess) Open();
        });
        return next.Send(request);
    }

    void SendNext()
    {
        if (current is null && status == Status.Default && queue.TryDequeue(out var packet)) _ = Deliver(packet);
    }

    async Task Deliver(Packet packet)
    {
        current = packet.Request;
        if (authorization.AccessToken is { Length: > 0 } token) packet.Request.Headers.Authorization = HttpHelper.GetHeaderAuthorization(token);
        Response? response = null;
        Exception? failure = null;
        try
        {
            response = await next.Send(packet.Request);
        }
        catch (Exception exception)
        {
            failure = exception;
        }

        if (response?.ResponseCode == ResponseStatusCode.Unauthorized && packet.Request.CanSignInAgain) status = Status.WaitAuthorization;
        if (status == Status.Default)
        {
            current = null;
            SendNext();
        }

        if (response is not null) packet.Response.TrySetResult(response);
        else packet.Response.TrySetException(failure!);
    }

    readonly record struct Packet(TaskCompletionSource<Response> Response, Request Request);
}
