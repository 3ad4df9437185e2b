using Platform;

namespace Game.Net;

/// <summary>Lets others listen to all successful answers of one kind of call. A listener that fails harms neither the others nor the caller.</summary>
public sealed class RpcHandler(Lifetime lifetime) : Handler
{
    readonly Dictionary<Key, Signal<object, object>> signals = [];

    public void SubscribeOnResponse<TResponse, TRequest>(Lifetime listening, Action<TResponse, TRequest> listener)
    {
        var key = new Key(typeof(TRequest), typeof(TResponse));
        if (!signals.TryGetValue(key, out var signal))
            signals[key] = signal = new Signal<object, object>(lifetime);
        signal.Subscribe(listening, (response, request) => Guard.Run(() => listener((TResponse)response, (TRequest)request)));
    }

    public override Task<Response> OnReceive(Response response)
    {
        if (!response.HasPassed && response is { ResponseCode: ResponseStatusCode.Ok, Content: { } content }
            && signals.TryGetValue(new Key(response.Request.RequestType, response.ResponseType), out var signal))
            signal.Fire(content, response.Request.RequestObject);
        return Task.FromResult(response);
    }

    readonly record struct Key(Type Request, Type Response);
}
