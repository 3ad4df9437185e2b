using Shared.Protocol.Identity;

namespace Game.Net;

/// <summary>
/// Lets one call through at a time. After a 401 it holds all others back until a sign-in has succeeded or failed; each then leaves with the token
/// of that moment, so one sign-in serves them all. The refused call goes first again, so calls keep their order.
/// </summary>
public sealed class GuestAuthenticationRequestChannel : IChannel
{
    readonly IChannel next;
    readonly ServerAuthorizationController authorization;
    readonly SynchronizationContext scheduler = SynchronizationContext.Current!;
    readonly List<Packet> queue = [];
    Status status;
    Request? current;

    public GuestAuthenticationRequestChannel(Lifetime lifetime, IChannel next, ServerAuthorizationController authorization)
    {
        this.next = next;
        this.authorization = authorization;
        lifetime.AddAction(() =>
        {
            Packet[] held = [.. queue];
            queue.Clear();
            foreach (var packet in held)
                packet.Response.TrySetResult(Response.Fail(packet.Request));
        });
    }

    enum Status
    {
        Default = 0, WaitAuthorization = 1,
    }

    public Task<Response> Send(Request request)
    {
        if (request.RequestType == typeof(GuestAuthenticationRequest))
            return SignIn(request);

        var packet = new Packet(new TaskCompletionSource<Response>(), request);
        queue.Insert(PlaceOf(request), packet);
        SendNext();
        return packet.Response.Task;
    }

    /// <summary>A refused call comes back to the front. Behind it wait the calls with <see cref="RequestFlags.HeaderQueue"/>, then all others.</summary>
    int PlaceOf(Request request)
    {
        if (request.IsReplay)
            return 0;

        var usual = request.Flags.IsFirst() ? queue.FindIndex(waiting => !waiting.Request.IsReplay && !waiting.Request.Flags.IsFirst()) : -1;
        return usual < 0 ? queue.Count : usual;
    }

    /// <summary>Sends the sign-in past the queue. This gate hears of the answer first, so no other listener can keep the held calls waiting.</summary>
    Task<Response> SignIn(Request request)
    {
        (request.Response as IAsyncResponse<AuthenticationResponse>)?.Subscribe(_ =>
        {
            // The refused call hears of the sign-in after this gate, which must open only when that call is back in the queue.
            if (status == Status.WaitAuthorization)
                scheduler.Post(_ => Open(), null);
        });
        return next.Send(request);
    }

    void Open()
    {
        status = Status.Default;
        SendNext();
    }

    void SendNext()
    {
        if (current is not null || status != Status.Default || queue is not [var packet, ..])
            return;

        queue.RemoveAt(0);
        _ = Deliver(packet);
    }

    async Task Deliver(Packet packet)
    {
        current = packet.Request;
        if (authorization.AccessToken is { Length: > 0 } token)
            packet.Request.Headers.Authorization = HttpHelper.GetHeaderAuthorization(token);

        try
        {
            var response = await next.Send(packet.Request);
            if (response.ResponseCode == ResponseStatusCode.Unauthorized && packet.Request.CanSignInAgain)
                status = Status.WaitAuthorization;
            GoOn();
            packet.Response.TrySetResult(response);
        }
        catch (Exception exception)
        {
            GoOn();
            packet.Response.TrySetException(exception);
        }
    }

    void GoOn()
    {
        current = null;
        SendNext();
    }

    readonly record struct Packet(TaskCompletionSource<Response> Response, Request Request);
}
