using Game.Analytics;
using Game.Shop;
using Game.Social;
using Platform;
using Settings.Game;
using Shared.Types.Enums;

namespace Game;

/// <summary>Reminders exist only while the player is away: they are scheduled at a pause and cancelled at its end.</summary>
public sealed class LocalNotificationController : Controller
{
    const int SoonestChestSeconds = 300;

    [Inject] readonly Events events = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly MobileNotificationsController notifications = null!;
    [Inject] readonly PushNotificationsController groups = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserEnergyController energy = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly UserClanController clan = null!;
    [Inject] readonly UserClanEnergyController clanEnergy = null!;
    [Inject] readonly CalendarRewardController calendar = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    protected override void OnInitialize()
    {
        notifications.CancelAllNotifications();
        events.OnPause.Subscribe(Lifetime, OnPause);
        notifications.OnReceivedNotificationsChanged.Subscribe(Lifetime, ReportReceived);
        notifications.OnClickedNotificationChanged.Subscribe(Lifetime, ReportClicked);
        ReportReceived();
        ReportClicked();
    }

    static int SecondsUntil(TimerInfo timer) => (int)(timer.FinishTime - Game.ServerTime).TotalSeconds;

    void OnPause(bool isPaused)
    {
        if (!isPaused)
        {
            notifications.CancelAllNotifications();
            return;
        }

        if (groups.IsNotifEnabled(PushNotificationSettingType.Energy))
            RemindOfEnergy();
        if (groups.IsNotifEnabled(PushNotificationSettingType.Chest))
            RemindOfChest();
        if (groups.IsNotifEnabled(PushNotificationSettingType.Clan))
            RemindOfClanEnergy();
        if (groups.IsNotifEnabled(PushNotificationSettingType.Calendar))
            RemindOfCalendar();
    }

    void RemindOfEnergy()
    {
        if (user.Energy.Current >= settings.Constants.EnergyMax)
            return;

        notifications.ScheduleNotification(
            MobileNotificationType.Energy, ScriptLocalization.notif_short_05, ScriptLocalization.notif_full_05, energy.GetFullTimeRecoveryEnergy());
    }

    void RemindOfChest()
    {
        if (bank.TimeForLocalNotifChestAd is not { } timer)
        {
            Log.Write(LogType.Warning, "LocalNotificationController, chestTimer == null");
            return;
        }

        var seconds = Math.Max(SecondsUntil(timer), SoonestChestSeconds);
        notifications.ScheduleNotification(MobileNotificationType.ChestAd, ScriptLocalization.notif_short_03, ScriptLocalization.notif_full_03, seconds);
    }

    void RemindOfClanEnergy()
    {
        if (!clan.InClan || clanEnergy.CanRequestEnergy || clanEnergy.TimerRequestValue <= 0)
            return;

        notifications.ScheduleNotification(
            MobileNotificationType.EnergyRequest, ScriptLocalization.notif_desc_06, ScriptLocalization.notif_full_06, clanEnergy.TimerRequestValue);
    }

    /// <summary>The next gift comes with the next day's quests, in the player's night.</summary>
    void RemindOfCalendar()
    {
        if (!calendar.HaveActiveCalendarReward || timers.GetTimerInfo(TimerKind.DailyQuest).FirstOrDefault() is not { } nextDay)
            return;

        if (SecondsUntil(nextDay) is > 0 and var seconds)
            notifications.ScheduleNotification(
                MobileNotificationType.CalendarReward, ScriptLocalization.notif_short_08, ScriptLocalization.notif_full_08, seconds);
    }

    void ReportReceived()
    {
        foreach (var notification in notifications.ReceivedNotifications ?? [])
            if (notification != notifications.ClickedNotification)
                Report(notification, isTapped: 0);
    }

    void ReportClicked()
    {
        if (notifications.ClickedNotification is { } notification)
            Report(notification, isTapped: 1);
    }

    void Report(ReceivedNotification notification, int isTapped) =>
        analytics.PL_SendPushNotificationStatus($"{notification.id}", isTapped, "", notifications.ReceivedNotifications?.Count ?? 0);
}
