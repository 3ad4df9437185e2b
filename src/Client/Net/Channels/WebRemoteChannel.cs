using Platform;

namespace Game.Net;

/// <summary>
/// Sends the calls over HTTP, one at a time. A call that gets no answer is sent again at once, three times in all; then it waits, and all others
/// behind it, until the player asks to go on. So a lost connection loses nothing.
/// </summary>
public sealed class WebRemoteChannel : IChannel
{
    /// <summary>Seconds for one attempt.</summary>
    public const int TimeoutSeconds = 7;

    const int Attempts = 3;

    readonly Lifetime lifetime;
    readonly PacketMessageQueue queue = new();
    readonly Signal<Packet> onPacketSent, onResponse, onSendFailure;
    Packet current;
    bool isSending;

    public WebRemoteChannel(Lifetime lifetime, string uri)
    {
        this.lifetime = lifetime;
        Uri = uri;
        onPacketSent = new(lifetime);
        onResponse = new(lifetime);
        onSendFailure = new(lifetime);
        lifetime.AddAction(() =>
        {
            foreach (var packet in queue)
                packet.Response.TrySetException(PipelineBreak.Break);
        });
    }

    /// <summary>The base address, without a slash at its end.</summary>
    public string Uri { get; set; }

    /// <summary>Fires before each attempt.</summary>
    public ISignalSubsribe<Packet> OnPacketSent => onPacketSent;

    /// <summary>Fires after each answer, whatever its status.</summary>
    public ISignalSubsribe<Packet> OnResponse => onResponse;

    /// <summary>After each attempt without an answer; the last one has <see cref="Packet.Failed"/> set.</summary>
    public ISignalSubsribe<Packet> OnSendFailure => onSendFailure;

    /// <summary>A call has used up its attempts and waits for <see cref="Retry"/>.</summary>
    public bool HasPendingFailure => current.Failed;

    public Task<Response> Send(Request request)
    {
        var answer = queue.Enqueue(request);
        SendNext();
        return answer;
    }

    public void Retry()
    {
        if (!current.Failed || isSending)
            return;

        current = current with { Failed = false, FailCount = 0 };
        Try();
    }

    void SendNext()
    {
        if (isSending || current.Failed || queue.Count == 0)
            return;

        current = queue.Dequeue();
        Try();
    }

    void Try()
    {
        if (lifetime.IsTerminated)
            return;

        isSending = true;
        var request = current.Request;
        var call = new WebCall("POST", Uri + request.Uri) { Timeout = TimeoutSeconds, Body = (byte[])request.Content };
        foreach (var (name, value) in request.Headers)
            call.Header(name, value);
        call.Finished += () => Finished(call);
        call.Send();
        Tell(onPacketSent, current);
    }

    void Finished(WebCall call)
    {
        if (lifetime.IsTerminated)
            return;

        if (call.NetworkError || (call.Status >= (int)ResponseStatusCode.InternalServerError && current.Request.Flags.IsPaid()))
            Fail();
        else
            Deliver(call);
    }

    /// <summary>A listener may call <see cref="Retry"/> at once, so what follows is decided before it hears of it.</summary>
    void Fail()
    {
        var isLast = current.FailCount + 1 == Attempts;
        current = current with { FailCount = current.FailCount + 1, Failed = isLast };
        isSending = !isLast;
        Tell(onSendFailure, current);
        if (!isLast)
            Try();
    }

    void Deliver(WebCall call)
    {
        var answered = current;
        current = default;
        answered.Response.TrySetResult(new Response(answered.Request, call.Headers, call.Data, (ResponseStatusCode)call.Status, isNetworkError: false));
        Tell(onResponse, answered);
        isSending = false;
        SendNext();
    }

    /// <summary>A listener's fault must not leave the channel busy for ever, with every call waiting and nobody told.</summary>
    static void Tell(Signal<Packet> signal, Packet packet)
    {
        try
        {
            signal.Fire(packet);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    /// <summary>A call in the queue, with how often it failed.</summary>
    public readonly record struct Packet(TaskCompletionSource<Response> Response, Request Request, int FailCount = 0, bool Failed = false);
}
