namespace Game;

/// <summary>The number is the id under which a reminder is scheduled. From 100 on, ids are those of the server's push notifications.</summary>
public enum MobileNotificationType { Energy = 1, ChestAd = 2, Gold = 3, ChestKey = 4, Crystal = 5, EnergyRequest = 6, CalendarReward = 7, Tournament = 8 }

public sealed record ReceivedNotification(int id);

public interface INotificationProvider
{
    void Init(Lifetime lifetime);
    void ScheduleNotification(int id, string title, string text, int seconds);
    void CancelAllNotifications();
    void RequestPushToken(Action<string> callback);
}
