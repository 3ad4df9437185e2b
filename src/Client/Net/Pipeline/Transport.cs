namespace Game.Net;

/// <summary>The first of the three steps in which a transport is built.</summary>
public interface ISetChannel
{
    ISetHandler Channel(ChannelFactory factory);
}

public interface ISetHandler
{
    ISetBuilder Handler(Action<IPipeline> setUp);
}

public interface ISetBuilder
{
    Transport Build();
}

/// <summary>Stages around a channel, with the lifetime of both.</summary>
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
        if (await pipeline.Send(request) is not { } ready)
            return null;

        return await pipeline.Step(() => channel.Send(ready)) is { } response ? await pipeline.Receive(response) : null;
    }

    public void Dispose() => definition.Terminate();

    sealed class Builder(Lifetime lifetime) : ISetChannel, ISetHandler, ISetBuilder
    {
        readonly Transport transport = new(lifetime);

        public ISetHandler Channel(ChannelFactory factory)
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
