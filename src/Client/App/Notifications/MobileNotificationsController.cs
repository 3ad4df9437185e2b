using System.Text.RegularExpressions;
using Game.Net;
using Platform;
using Shared.Protocol.Identity;

namespace Game;

/// <summary>Schedules notifications on the device, keeps those that came and the one that was tapped, and gives the server the push token.</summary>
public sealed class MobileNotificationsController : Controller
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;

    INotificationProvider provider = null!;
    Signal onClicked = null!, onReceived = null!;
    bool isTokenSent;

    /// <summary>None until the device has reported some.</summary>
    public List<ReceivedNotification>? ReceivedNotifications { get; private set; }

    public ReceivedNotification? ClickedNotification { get; private set; }

    public ISignalSubsribe OnClickedNotificationChanged => onClicked;
    public ISignalSubsribe OnReceivedNotificationsChanged => onReceived;

    /// <summary>Translations may write signs as escape sequences.</summary>
    public void ScheduleNotification(MobileNotificationType type, string title, string text, int seconds)
    {
        Log.Write(LogType.Log, "ScheduleNotification MobileNotificationType");
        provider.ScheduleNotification((int)type, Regex.Unescape(title), Regex.Unescape(text), seconds);
    }

    public void CancelAllNotifications() => provider.CancelAllNotifications();

    protected override void OnPreinitialize()
    {
        onClicked = new(Lifetime);
        onReceived = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        var device = new UTNotificationProvider();
        device.OnNotificationIsClicked += OnNotificationClicked;
        device.OnNotificationReceived += OnNotificationReceived;
        provider = device;
        provider.Init(Lifetime);
        authorization.OnAuthorized.Subscribe(Lifetime, RequestPushToken);
    }

    void OnNotificationClicked(ReceivedNotification notification)
    {
        ClickedNotification = notification;
        onClicked.Fire();
    }

    void OnNotificationReceived(List<ReceivedNotification> notifications)
    {
        ReceivedNotifications = notifications;
        onReceived.Fire();
    }

    void RequestPushToken(bool isAuthorized)
    {
        if (!isAuthorized || isTokenSent)
            return;

        isTokenSent = true;
        provider.RequestPushToken(token =>
            rpc.Rpc.Request(new NotifyTokenLinkRequest { Platform = (Shared.Types.Enums.Platform)SettingsHelper.GetCurrentPlatform(), Token = token }));
    }
}
