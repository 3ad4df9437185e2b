using Platform;

namespace Game;

/// <summary>Offered to authors: the provider for a device without notifications. It only logs what it is asked for.</summary>
public sealed class DefaultNotificationProvider : INotificationProvider
{
    public void Init(Lifetime lifetime) => Trace(nameof(Init));

    public void ScheduleNotification(int id, string title, string text, int seconds) =>
        Trace($"{nameof(ScheduleNotification)} title = {title} | text = {text} | fire after :{seconds} seconds");

    public void CancelAllNotifications() => Trace(nameof(CancelAllNotifications));
    public void RequestPushToken(Action<string> callback) { }

    static void Trace(string text) => Log.Write(LogType.Log, $"{nameof(DefaultNotificationProvider)} : {text}");
}
