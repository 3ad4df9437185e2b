namespace Game.Net;

/// <summary>Gives the base address of the web channel to whoever may change it.</summary>
public sealed class WebRemoteChannelWrapper(WebRemoteChannel channel) : IChannel
{
    public string Uri { get => channel.Uri; set => channel.Uri = value; }

    public Task<Response> Send(Request request) => channel.Send(request);
}
