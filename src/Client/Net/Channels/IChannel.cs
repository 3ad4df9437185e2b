namespace Game.Net;

/// <summary>Delivers a call and brings its answer.</summary>
public interface IChannel
{
    Task<Response> Send(Request request);
}

/// <summary>Builds the chain of channels that lives as long as a transport, and gives its outermost one.</summary>
public delegate IChannel ChannelFactory(Lifetime lifetime);
