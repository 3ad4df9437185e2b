using System.Diagnostics.CodeAnalysis;
using Platform;

namespace Game.Net;

/// <summary>A stage that every call passes on its way out, and its answer on its way back. Either may take its time.</summary>
public interface IHandler
{
    Task<Request> OnRequest(Request request);
    Task<Response> OnReceive(Response response);
}

public interface IPipeline
{
    void Add(IHandler handler);
    void Remove(IHandler handler);
}

/// <summary>Ends a call quietly: its caller never hears of it, and it is no failure.</summary>
public sealed class PipelineBreak : Exception
{
    public static readonly PipelineBreak Break = new();
}

/// <summary>
/// A call passes the stages from the last to the first, its answer from the first to the last: a stage that was added early sees the answer first
/// and the request last. A walk gives null when it was broken off or its lifetime ended on the way.
/// </summary>
public sealed class Pipeline(Lifetime lifetime) : IPipeline
{
    readonly List<IHandler> handlers = [];

    /// <summary>For a stage that ends the walk which it is part of.</summary>
    [DoesNotReturn]
    public static void Break() => throw new PipelineBreak();

    public void Add(IHandler handler) => handlers.Add(handler);
    public void Remove(IHandler handler) => handlers.Remove(handler);

    public Task<Request?> Send(Request request) => Walk(request, [.. handlers.AsEnumerable().Reverse()], static (handler, it) => handler.OnRequest(it));
    public Task<Response?> Receive(Response response) => Walk(response, [.. handlers], static (handler, it) => handler.OnReceive(it));

    /// <summary>One step of a call's way. A failure is logged, except a <see cref="PipelineBreak"/> and a cancellation by the lifetime's end.</summary>
    internal async Task<T?> Step<T>(Func<Task<T>> step) where T : class
    {
        try
        {
            var result = await step();
            return lifetime.IsTerminated ? null : result;
        }
        catch (Exception exception) when (exception is PipelineBreak || (exception is OperationCanceledException && lifetime.IsTerminated))
        {
            return null;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            throw;
        }
    }

    async Task<T?> Walk<T>(T item, IHandler[] stages, Func<IHandler, T, Task<T>> pass) where T : class
    {
        foreach (var stage in stages)
        {
            if (await Step(() => pass(stage, item)) is not { } passed)
                return null;

            item = passed;
        }

        return item;
    }
}
