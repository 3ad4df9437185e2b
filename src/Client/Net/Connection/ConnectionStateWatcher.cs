namespace Game.Net;

public enum ConnectionState
{
    Connecting = 0, Connected = 1, Disconnected = 2,
}

/// <summary>Whether calls get through.</summary>
public sealed class ConnectionStateWatcher : Controller
{
    Signal<ConnectionState> onConnectionStateChanged = null!;

    public ConnectionState ConnectionState { get; private set; } = ConnectionState.Disconnected;
    public ISignalSubsribe<ConnectionState> OnConnectionStateChanged => onConnectionStateChanged;

    public void SetChannel(WebRemoteChannel channel)
    {
        channel.OnSendFailure.Subscribe(Lifetime, packet =>
        {
            if (packet.Failed)
                Set(ConnectionState.Disconnected);
        });
        channel.OnResponse.Subscribe(Lifetime, packet =>
        {
            if (packet.Response.Task is { IsCompletedSuccessfully: true, Result.IsNetworkError: false })
                Set(ConnectionState.Connected);
        });
        channel.OnPacketSent.Subscribe(Lifetime, _ =>
        {
            if (ConnectionState == ConnectionState.Disconnected)
                Set(ConnectionState.Connecting);
        });
    }

    protected override void OnPreinitialize() => onConnectionStateChanged = new(Lifetime);

    void Set(ConnectionState state)
    {
        if (ConnectionState == state)
            return;

        ConnectionState = state;
        onConnectionStateChanged.Fire(state);
    }
}
