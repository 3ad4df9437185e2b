using Platform;

namespace Game.Net;

/// <summary>Delivers a call and brings its answer.</summary>
public interface IChannel
{
    Task<Response> Send(Request request);
}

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

public interface ISetChannel
{
    ISetHandler Channel(Func<Lifetime, IChannel> factory);
}

public interface ISetHandler
{
    ISetBuilder Handler(Action<IPipeline> setUp);
}

public interface ISetBuilder
{
    Transport Build();
}

/// <summary>Ends a call quietly: its caller never hears of it, and it is no failure.</summary>
public sealed class PipelineBreak : Exception
{
    public static readonly PipelineBreak Break = new();
}

/// <summary>
/// Stages around a channel. A call passes them from the last to the first, its answer from the first to the last: a stage that was added early
/// sees the answer first and the request last.
/// </summary>
public sealed class Transport : IDisposable
{
    readonly Lifetime.Definition definition;
    IChannel channel = null!;
    Pipeline pipeline;

    Transport(Lifetime lifetime)
    {
        definition = lifetime.DefineNested(nameof(Transport));
        pipeline = new Pipeline(Lifetime);
    }

    public Lifetime Lifetime => definition.Lifetime;

    public static ISetChannel Factory(Lifetime lifetime) => new Builder(lifetime);

    public void SetChannel(IChannel next) => channel = next;

    public void SetPipeline(Action<IPipeline> setUp)
    {
        pipeline = new Pipeline(Lifetime);
        setUp(pipeline);
    }

    /// <summary>Null when a stage ended the call quietly, or the lifetime ended on the way.</summary>
    public async Task<Response?> Send(Request request)
    {
        if (await pipeline.Send(request) is not { } ready) return null;

        var response = await channel.Send(ready);
        return Lifetime.IsTerminated ? null : await pipeline.Receive(response);
    }

    public void Dispose() => definition.Terminate();

    sealed class Builder(Lifetime lifetime) : ISetChannel, ISetHandler, ISetBuilder
    {
        readonly Transport transport = new(lifetime);

        public ISetHandler Channel(Func<Lifetime, IChannel> factory)
        {
            transport.SetChannel(factory(transport.Lifetime));
            return this;
        }

        public ISetBuilder Handler(Action<IPipeline> setUp)
        {
            transport.SetPipeline(setUp);
            return this;
        }

        public Transport Build() => transport;
    }
}

sealed class Pipeline(Lifetime lifetime) : IPipeline
{
    readonly List<IHandler> handlers = [];

    public void Add(IHandler handler) => handlers.Add(handler);
    public void Remove(IHandler handler) => handlers.Remove(handler);

    public Task<Request?> Send(Request request) => Walk(request, [.. handlers.AsEnumerable().Reverse()], static (handler, it) => handler.OnRequest(it));
    public Task<Response?> Receive(Response response) => Walk(response, [.. handlers], static (handler, it) => handler.OnReceive(it));

    async Task<T?> Walk<T>(T item, IHandler[] stages, Func<IHandler, T, Task<T>> step) where T : class
    {
        foreach (var stage in stages)
        {
            try
            {
                item = await step(stage, item);
            }
            catch (PipelineBreak)
            {
                return null;
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
                throw;
            }

            if (lifetime.IsTerminated) return null;
        }

        return item;
    }
}
