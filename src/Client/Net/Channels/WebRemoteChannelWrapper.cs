namespace Game.Net;

/// <summary>Lets its holder read and change the base address of the web channel.</summary>
public sealed class WebRemoteChannelWrapper(WebRemoteChannel channel) : IChannel
{
    public string Uri { get => channel.Uri; set => channel.Uri = value; }

    public Task<Response> Send(Request request) => channel.Send(request);
}
