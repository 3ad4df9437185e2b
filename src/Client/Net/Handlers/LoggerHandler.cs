using Platform;
using Shared.Json;
using Shared.Protocol.Lobby;
using Shared.Protocol.Notify;

namespace Game.Net;

/// <summary>Writes calls and answers to the log, without tokens. Polling for changes is left out; a ping is logged when its outcome changes.</summary>
public sealed class LoggerHandler : Handler
{
    ResponseStatusCode lastPing;

    public override Task<Request> OnRequest(Request request)
    {
        if (request.RequestType != typeof(PingRequest) && request.RequestType != typeof(ChangesRequest))
        {
            var headers = request.Headers.Select(header => $" - {header.Key}={(header.Key == RequestHeaders.AuthorizationName ? "***" : header.Value)}");
            Log.Write(LogType.Log, $"Request(Id:{request.RequestId}, RequestType:{request.RequestType.Name}, \nHeaders:\n{string.Join('\n', headers)}\n)");
        }

        return Task.FromResult(request);
    }

    public override Task<Response> OnReceive(Response response)
    {
        if (response.ResponseType == typeof(PingResponse))
        {
            var isSame = lastPing == response.ResponseCode;
            lastPing = response.ResponseCode;
            if (isSame)
                return Task.FromResult(response);
        }

        if (response.ResponseType == typeof(ChangesResponse))
            return Task.FromResult(response);

        var (start, type) = ($"Response(Id:{response.RequestId}, Code:{response.ResponseCode}", response.ResponseType.Name);
        Log.Write(LogType.Log, response.ResponseCode == ResponseStatusCode.Ok
            ? $"{start} ResponseType:{type})"
            : $"{start}, Error:{response.Error} ResponseType:{type} Content:{ProtocolJson.Write(response.Content)})");
        return Task.FromResult(response);
    }
}
