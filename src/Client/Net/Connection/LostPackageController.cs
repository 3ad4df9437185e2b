namespace Game.Net;

/// <summary>Tells which calls get no answer, and sends the one that waits again.</summary>
public sealed class LostPackageController : Controller
{
    Signal<WebRemoteChannel.Packet> onPacketFailure = null!, onPacketResult = null!;
    WebRemoteChannel? channel;

    public ISignalSubsribe<WebRemoteChannel.Packet> OnPacketFailure => onPacketFailure;
    public ISignalSubsribe<WebRemoteChannel.Packet> OnPacketResult => onPacketResult;
    public bool HasPendingFailure => channel?.HasPendingFailure == true;

    public void SetChannel(WebRemoteChannel webChannel)
    {
        channel = webChannel;
        channel.OnSendFailure.Subscribe(Lifetime, packet => onPacketFailure.Fire(packet));
        channel.OnResponse.Subscribe(Lifetime, packet => onPacketResult.Fire(packet));
    }

    public void ResendLast() => channel?.Retry();

    protected override void OnPreinitialize() => (onPacketFailure, onPacketResult) = (new(Lifetime), new(Lifetime));
}
