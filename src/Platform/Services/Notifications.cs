using System.Security.Cryptography;
using System.Text;

namespace Platform;

public sealed record Notification(string Title, string Text, DateTime At, string Data = "");

/// <summary>Notes to the player that come at their time. Here they show in the game's own window, or in its title while it is minimised.</summary>
public static class Notifications
{
    const string Service = "Notifications";

    static readonly List<Notification> scheduled = [];

    /// <summary>Fires when a notification came while the game ran.</summary>
    public static event Action<Notification>? Received;

    /// <summary>Fires when the player has chosen a notification.</summary>
    public static event Action<Notification>? Tapped;

    public static IReadOnlyList<Notification> Scheduled => scheduled;

    /// <summary>The id by which a server addresses this installation. Servers store it, so it is a hash: the device's own id opens the account.</summary>
    public static string RegistrationId => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Service + Device.Id)));

    public static void Schedule(Notification notification)
    {
        Services.Note(Service, $"{notification.At:u} {notification.Title}: {notification.Text}");
        scheduled.Add(notification);
    }

    public static void CancelAll()
    {
        Services.Note(Service, "cancel all");
        scheduled.Clear();
    }

    internal static void RunFrame(bool isMinimised = false)
    {
        if (scheduled.Count == 0)
            return;

        var now = Clock.Utc;
        for (var i = 0; i < scheduled.Count; i++)
        {
            var due = scheduled[i];
            if (due.At > now)
                continue;

            scheduled.RemoveAt(i--);
            Guard.Raise(Received, due);
            if (isMinimised)
                FrameLoop.Host.Announce(due.Title);
            else
                Dialogs.Show(due.Title, due.Text, null, ("Open", () => Guard.Raise(Tapped, due)), ("Close", null));
        }
    }

    internal static void Reset()
    {
        scheduled.Clear();
        Received = null;
        Tapped = null;
    }
}
