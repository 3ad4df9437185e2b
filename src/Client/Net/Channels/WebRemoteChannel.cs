using System.Collections;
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
        (onPacketSent, onResponse, onSendFailure) = (new(lifetime), new(lifetime), new(lifetime));
        lifetime.AddAction(() =>
        {
            foreach (var packet in queue) packet.Response.TrySetException(PipelineBreak.Break);
        });
    }

    /// <summary>The base address, without a slash at its end.</summary>
    public string Uri { get; set; }

    /// <summary>Before each attempt.</summary>
    public ISignalSubsribe<Packet> OnPacketSent => onPacketSent;

    /// <summary>After each answer, whatever its status.</summary>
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
        if (!current.Failed || isSending) return;

        current = current with { Failed = false, FailCount = 0 };
        Try();
    }

    void SendNext()
    {
        if (isSending || current.Failed || queue.Count == 0) return;

        current = queue.Dequeue();
        Try();
    }

    void Try()
    {
        if (lifetime.IsTerminated) return;

        isSending = true;
        var request = current.Request;
        var call = new WebCall("POST", Uri + request.Uri) { Timeout = TimeoutSeconds, Body = (byte[])request.Content };
        foreach (var (name, value) in request.Headers) call.Header(name, value);
        call.Finished += () => Finished(call);
        call.Send();
        onPacketSent.Fire(current);
    }

    void Finished(WebCall call)
    {
        if (lifetime.IsTerminated) return;

        if (call.NetworkError)
        {
            var count = current.FailCount + 1;
            current = current with { FailCount = count, Failed = count == Attempts };
            if (current.Failed) isSending = false;
            onSendFailure.Fire(current);
            if (isSending) Try();
            return;
        }

        var answered = current;
        current = default;
        answered.Response.TrySetResult(new Response(answered.Request, call.Headers, call.Data, (ResponseStatusCode)call.Status, isNetworkError: false));
        onResponse.Fire(answered);
        isSending = false;
        SendNext();
    }

    /// <summary>A call in the queue, with how often it failed.</summary>
    public readonly record struct Packet(TaskCompletionSource<Response> Response, Request Request, int FailCount = 0, bool Failed = false);
}

/// <summary>Two queues: sign-ins go ahead of everything else.</summary>
public sealed class PacketMessageQueue : IEnumerable<WebRemoteChannel.Packet>
{
    readonly Queue<WebRemoteChannel.Packet> front = [], normal = [];

    public int Count => front.Count + normal.Count;

    /// <summary>A call that waits already is not queued twice; both callers get its answer.</summary>
    public Task<Response> Enqueue(Request request)
    {
        var queue = request.Flags.IsFirst() ? front : normal;
        foreach (var waiting in queue)
            if (ReferenceEquals(waiting.Request, request))
                return waiting.Response.Task;

        var packet = new WebRemoteChannel.Packet(new TaskCompletionSource<Response>(), request);
        queue.Enqueue(packet);
        return packet.Response.Task;
    }

    public WebRemoteChannel.Packet Dequeue() => front.Count > 0 ? front.Dequeue() : normal.Dequeue();

    public IEnumerator<WebRemoteChannel.Packet> GetEnumerator() => front.Concat(normal).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>Gives the base address of the web channel to whoever may change it.</summary>
public sealed class WebRemoteChannelWrapper(WebRemoteChannel channel) : IChannel
{
    public string Uri { get => channel.Uri; set => channel.Uri = value; }

    public Task<Response> Send(Request request) => channel.Send(request);
}
