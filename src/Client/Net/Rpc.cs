using Shared.Protocol;
using Shared.Protocol.Lobby;

namespace Game.Net;

/// <summary>
/// How every feature talks to the game's server: it hands in a request record and gets, at once, an answer that comes later. Each request knows its
/// address and its answer.
/// </summary>
public abstract class RemoteServerProcedureCall(IRemoteRequest entry)
{
    /// <inheritdoc cref="IRemoteRequest.Request"/>
    public IAsyncResponse<TResponse> Request<TResponse>(IRequest<TResponse> request, string? callId = null, RequestFlags flags = RequestFlags.Default)
    {
        var answer = new AsyncResponse<TResponse>();
        var (type, call) = (request.GetType(), HttpHelper.GetCall(request.GetType()));
        entry.Request(answer, type, request, typeof(TResponse), new RequestConfiguration(call.Method, call.Service, call.Version, call.Path), callId, flags);
        return answer;
    }

    /// <summary>A battle with a clan member's hero is answered like any other.</summary>
    public IAsyncResponse<BattleBeginResponse> Request(BattleWithSnapshotBeginRequest request) => Request<BattleBeginResponse>(request);

    /// <inheritdoc cref="Request(BattleWithSnapshotBeginRequest)"/>
    public IAsyncResponse<BattleCompleteResponse> Request(BattleWithSnapshotCompleteRequest request) => Request<BattleCompleteResponse>(request);
}

public sealed class Rpc(IRemoteRequest entry) : RemoteServerProcedureCall(entry);
