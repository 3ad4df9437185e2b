using Platform;

namespace Game;

/// <summary>The device's notifications.</summary>
public sealed class UTNotificationProvider : INotificationProvider
{
    readonly List<ReceivedNotification> received = [];

    public event Action<ReceivedNotification>? OnNotificationIsClicked;

    /// <summary>All that came while the player was away; it is told when the player is back.</summary>
    public event Action<List<ReceivedNotification>>? OnNotificationReceived;

    public void Init(Lifetime lifetime)
    {
        Notifications.Tapped += OnTapped;
        Notifications.Received += OnReceived;
        lifetime.AddAction(() =>
        {
            Notifications.Tapped -= OnTapped;
            Notifications.Received -= OnReceived;
        });
    }

    public void ScheduleNotification(int id, string title, string text, int seconds) =>
        Notifications.Schedule(new Notification(title, text, Clock.Utc.AddSeconds(seconds), $"{id}"));

    public void CancelAllNotifications() => Notifications.CancelAll();

    public void RequestPushToken(Action<string> callback) => callback(Notifications.RegistrationId);

    static ReceivedNotification Read(Notification notification) => new(int.TryParse(notification.Data, out var id) ? id : 0);

    void OnTapped(Notification notification) => OnNotificationIsClicked?.Invoke(Read(notification));

    void OnReceived(Notification notification)
    {
        if (received.Count == 0)
            FrameLoop.Post(TellReceived);
        received.Add(Read(notification));
    }

    void TellReceived()
    {
        List<ReceivedNotification> all = [.. received];
        received.Clear();
        OnNotificationReceived?.Invoke(all);
    }
}
