using Platform;
using Shared.Types.Enums;

namespace Game.Net;

public interface IRemoteRequest
{
    /// <summary>Sends a call and resolves its answer later, or never when the game ends meanwhile.</summary>
    /// <param name="callId">That of an earlier call, when this one repeats it: the server acts only once. None for a call of its own.</param>
    void Request(
        AsyncResponse answer, Type requestType, object request, Type responseType, RequestConfiguration configuration,
        string? callId = null, RequestFlags callFlags = RequestFlags.Default);
}

/// <summary>Where every call enters the network and every answer leaves it.</summary>
public sealed class RemoteRequest(Transport transport) : IRemoteRequest
{
    readonly Dictionary<Type, RequestFlags> flags = [];

    readonly Signal<Request> onUncertain = new(transport.Lifetime);

    // Calls are numbered from 0 in each run; this keeps their ids apart from those of other runs and devices.
    readonly string runId = NewCallId();
    int requestId;

    public Lifetime Lifetime => transport.Lifetime;

    /// <summary>A call has ended without a yes or a no: the server may have acted on it.</summary>
    public ISignalSubsribe<Request> OnUncertain => onUncertain;

    /// <summary>Applies to all calls with this request.</summary>
    public void SetFlag<T>(RequestFlags value) => flags[typeof(T)] = value;

    /// <summary>For a call that may have to be repeated.</summary>
    public static string NewCallId() => Guid.NewGuid().ToString("N");

    public void Request(
        AsyncResponse answer, Type requestType, object request, Type responseType, RequestConfiguration configuration,
        string? callId = null, RequestFlags callFlags = RequestFlags.Default)
    {
        if (Lifetime.IsTerminated)
        {
            answer.Resolve(0, ErrorCode.UnknownError, null, isNetworkError: false);
            return;
        }

        var address = HttpHelper.GetApiPath("", configuration.Service, configuration.Version, configuration.Path);
        var call = new Request(requestId++, address, requestType, responseType, request, answer, flags.GetValueOrDefault(requestType) | callFlags);
        call.Headers.ContentType = HttpContent.Json;
        call.Headers.CallId = callId ?? $"{runId}-{call.RequestId}";
        _ = Complete(call);
    }

    /// <summary>Sends a call once more, through all stages, after a new sign-in.</summary>
    public async Task<Response> RequestOnly(Request call)
    {
        if (Lifetime.IsTerminated)
            return Response.Fail(call);

        call.Content = call.RequestObject;
        if (await transport.Send(call) is { } response && !Lifetime.IsTerminated)
            return response;

        call.Response.Dispose();
        return Response.Fail(call);
    }

    async Task Complete(Request call)
    {
        Response? response;
        try
        {
            response = await transport.Send(call);
        }
        catch (Exception)
        {
            // The step that failed is in the log.
            response = Response.Fail(call);
        }

        if (response is null || Lifetime.IsTerminated)
        {
            call.Response.Dispose();
            return;
        }

        try
        {
            call.Response.Resolve(response.ResponseCode, response.Error, response.Content, response.IsNetworkError);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }

        if (response.ResponseCode is not (ResponseStatusCode.Ok or ResponseStatusCode.BadRequest))
            onUncertain.Fire(call);
    }
}
