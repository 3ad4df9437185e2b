using System.Collections;

namespace Game.Net;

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
