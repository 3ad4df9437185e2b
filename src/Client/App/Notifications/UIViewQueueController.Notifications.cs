using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

// A player who came by tapping a notification is taken to what it spoke of.
public sealed partial class UIViewQueueController
{
    const int FirstPushId = 100;

    [Inject] readonly MobileNotificationsController notifications = null!;

    void ProcessNotificationClick(Action onReady)
    {
        switch (notifications.ClickedNotification?.id)
        {
            case null:
                break;
            case >= FirstPushId and int push:
                if (CompetitionOf((PushNotificationType)push) is { HaveActiveTournament: true } competition) Insert(competition.GetWindowView());
                break;
            case (int)MobileNotificationType.Tournament:
                Insert(uiConfig.ClanTournamentsWindow);
                break;
            case (int)MobileNotificationType.ChestAd when uiConfig.MainMenu.View is { } menu:
                ShowBank(menu, onReady);
                return;
            case (int)MobileNotificationType.CalendarReward:
                Insert(uiConfig.CalendarRewardWindow);

                // The calendar's own step would show it a second time.
                calendar.SetCalendarShownToday();
                break;
            case int id:
                Log.Write(LogType.Warning, $"UIViewQueueController.ProcessClickOnLocalNotif: unknown notification type {(MobileNotificationType)id}");
                break;
        }

        onReady();
    }

    /// <summary>The other popups wait until the player is back on the play page.</summary>
    void ShowBank(MainMenu menu, Action onReady)
    {
        menu.GoToBank();
        menu.BankPage.ScrollToChests();
        menu.ScrollSnap.PageChanged.Add(OnPageChanged);

        void OnPageChanged(int page)
        {
            if (page != menu.StagePage.PageIndex) return;

            menu.BankPage.SwitchPage(0);
            menu.ScrollSnap.PageChanged.Remove(OnPageChanged);
            onReady();
        }
    }
}
