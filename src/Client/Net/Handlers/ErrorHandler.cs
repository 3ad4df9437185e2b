using Platform;
using Shared.Types.Enums;

namespace Game.Net;

/// <summary>Tells whether the server can be reached, and each refusal's code. A listener that throws doesn't change the answer.</summary>
public sealed class ErrorHandler : Handler
{
    Signal<NetworkState> onNetworkStateChanged = null!;
    Signal<ErrorCode> onErrorCode = null!;

    public NetworkState RemoteState { get; private set; } = NetworkState.NetworkNotReachable;
    public ISignalSubsribe<NetworkState> OnNetworkStateChanged => onNetworkStateChanged;
    public ISignalSubsribe<ErrorCode> OnErrorCode => onErrorCode;

    public void Init(Lifetime lifetime) => (onNetworkStateChanged, onErrorCode) = (new(lifetime), new(lifetime));

    public override Task<Response> OnReceive(Response response)
    {
        if (response.IsNetworkError)
            SetState(NetworkState.NetworkNotReachable);
        else if (response.ResponseCode == ResponseStatusCode.GatewayTimeout)
            SetState(NetworkState.ServerNotReachable);
        else if (response.ResponseCode == ResponseStatusCode.Ok)
            SetState(NetworkState.Ok);

        if (response.ResponseCode == ResponseStatusCode.BadRequest)
            Guard.Run(onErrorCode.Fire, response.ReadRefusal());
        return Task.FromResult(response);
    }

    void SetState(NetworkState state)
    {
        if (RemoteState == state)
            return;

        RemoteState = state;
        Guard.Run(onNetworkStateChanged.Fire, state);
    }
}
