using Platform;
using Shared.Types.Enums;

namespace Game.Net;

/// <summary>How one call ended. Failures are results too: a call never throws at its caller.</summary>
public abstract class RequestResult(ResponseStatusCode status, ErrorCode error, bool isNetworkError)
{
    public ResponseStatusCode Status { get; } = status;

    /// <summary>Why the server refused (status 400), or <see cref="ErrorCode.UnavailableHost"/>.</summary>
    public ErrorCode Error { get; } = error;

    public bool IsNetworkError { get; } = isNetworkError;
    public bool IsSuccess => Status == ResponseStatusCode.Ok;

    /// <summary>The server has said yes or no. After anything else it is unknown whether it has acted.</summary>
    public bool IsFinal => Status is ResponseStatusCode.Ok or ResponseStatusCode.BadRequest;
}

public sealed class RequestResult<T>(ResponseStatusCode status, ErrorCode error, object? value, bool isNetworkError)
    : RequestResult(status, error, isNetworkError)
{
    /// <summary>The answer of a success; otherwise null.</summary>
    public T? Result { get; } = (T?)value;
}

public interface IAsyncResponse
{
    bool Resolved { get; }
}

/// <summary>An answer that comes once, or never.</summary>
public interface IAsyncResponse<T> : IAsyncResponse
{
    /// <summary>Null until the answer has come.</summary>
    RequestResult<T>? Result { get; }

    /// <summary>Calls back when the answer comes, or at once when it has come already. The handle takes the callback back.</summary>
    IDisposable Subscribe(Action<RequestResult<T>> callback);
}

/// <summary>The side of a pending answer that the network sees. Once disposed of, it is silent for good.</summary>
public abstract class AsyncResponse : IDisposable
{
    public abstract void Resolve(ResponseStatusCode status, ErrorCode error, object? value, bool isNetworkError);
    public abstract void Dispose();
}

public sealed class AsyncResponse<T> : AsyncResponse, IAsyncResponse<T>
{
    List<Action<RequestResult<T>>>? callbacks = [];

    public RequestResult<T>? Result { get; private set; }
    public bool Resolved { get; private set; }

    public IDisposable Subscribe(Action<RequestResult<T>> callback)
    {
        if (Result is not null)
            callback(Result);
        else
            callbacks?.Add(callback);
        return new Subscription(callbacks, callback);
    }

    public override void Resolve(ResponseStatusCode status, ErrorCode error, object? value, bool isNetworkError)
    {
        if (callbacks is null)
            return;
        if (Resolved)
            throw new InvalidOperationException("The answer has come already.");

        Result = new RequestResult<T>(status, error, value, isNetworkError);
        Resolved = true;

        var waiting = callbacks.ToArray();
        callbacks.Clear();
        foreach (var callback in waiting)
            Guard.Run(callback, Result);
    }

    public override void Dispose()
    {
        callbacks?.Clear();
        callbacks = null;
        Result = null;
        Resolved = false;
    }

    sealed class Subscription(List<Action<RequestResult<T>>>? callbacks, Action<RequestResult<T>> callback) : IDisposable
    {
        Action<RequestResult<T>>? callback = callback;

        public void Dispose()
        {
            if (callback is not null)
                callbacks?.Remove(callback);
            callback = null;
        }
    }
}

public static class AsyncResponseEx
{
    /// <summary>Handles the answer if it is a success, and returns the pending answer. Later subscribers are called after this handler.</summary>
    public static IAsyncResponse<T> OnSuccess<T>(this IAsyncResponse<T> response, Action<T> handler)
    {
        response.Subscribe(result =>
        {
            if (result is { IsSuccess: true, Result: { } answer })
                handler(answer);
        });
        return response;
    }

    /// <summary>The answer with the record of a success turned into something else; it is pending as long as this one.</summary>
    public static IAsyncResponse<TValue> Select<T, TValue>(this IAsyncResponse<T> response, Func<T, TValue> read)
    {
        var selected = new AsyncResponse<TValue>();
        response.Subscribe(result =>
            selected.Resolve(result.Status, result.Error, result.Result is { } answer ? read(answer) : default, result.IsNetworkError));
        return selected;
    }
}
