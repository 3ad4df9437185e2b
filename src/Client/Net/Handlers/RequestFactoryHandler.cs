namespace Game.Net;

/// <summary>Gives each call a stage of its own, from its way out until its answer is back.</summary>
public sealed class RequestFactoryHandler(Func<IHandler> factory) : Handler
{
    readonly Dictionary<int, IHandler> handlers = [];

    public override Task<Request> OnRequest(Request request)
    {
        var handler = handlers[request.RequestId] = factory();
        return handler.OnRequest(request);
    }

    public override Task<Response> OnReceive(Response response) =>
        handlers.Remove(response.RequestId, out var handler) ? handler.OnReceive(response) : Task.FromResult(response);
}
