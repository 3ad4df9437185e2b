using Game.Social;
using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>A player who came by tapping a notification is taken to what it spoke of.</summary>
public sealed class ProcessNotificationClick : LobbyStep
{
    const int FirstPushId = 100;

    [Inject] readonly MobileNotificationsController notifications = null!;
    [Inject] readonly CalendarRewardController calendar = null!;
    [Inject] readonly UserClanTournamentsController clanCup = null!;
    [Inject] readonly PvpTournamentsController pvp = null!;
    [Inject] readonly LadderController ladder = null!;

    public override void Run(Action onReady)
    {
        switch (notifications.ClickedNotification?.id)
        {
            case null:
                break;
            case >= FirstPushId and int push:
                if (CompetitionOf((PushNotificationType)push) is { HaveActiveTournament: true } competition)
                    Queue.Insert(competition.GetWindowView());
                break;
            case (int)MobileNotificationType.Tournament:
                Queue.Insert(Views.ClanTournamentsWindow);
                break;
            case (int)MobileNotificationType.ChestAd when Views.MainMenu.View is { } menu:
                ShowBank(menu, onReady);
                return;
            case (int)MobileNotificationType.CalendarReward:
                Queue.Insert(Views.CalendarRewardWindow);

                // The calendar's own step would show it a second time.
                calendar.SetCalendarShownToday();
                break;
            case int id:
                Log.Write(LogType.Warning, $"UIViewQueueController.ProcessClickOnLocalNotif: unknown notification type {(MobileNotificationType)id}");
                break;
        }

        onReady();
    }

    /// <summary>None for a push that speaks of something else, or of a reward.</summary>
    CompetitionController? CompetitionOf(PushNotificationType push) => push switch
    {
        >= PushNotificationType.CvcAnnouncement and <= PushNotificationType.CvcStage3Start or PushNotificationType.CvcClanLoses => clanCup,
        >= PushNotificationType.PvpAnnouncement and <= PushNotificationType.PvpStage3Start or PushNotificationType.PvpCharacterLoses => pvp,
        PushNotificationType.LadderAnnouncement or PushNotificationType.LadderStageStart or PushNotificationType.LadderCharacterLoses => ladder,
        _ => null,
    };

    /// <summary>The other popups wait until the player is back on the play page.</summary>
    void ShowBank(MainMenu menu, Action onReady)
    {
        Queue.LeaveToPlayer();
        menu.GoToBank();
        menu.BankPage.ScrollToChests();
        menu.ScrollSnap.PageChanged.Add(OnPageChanged);

        void OnPageChanged(int page)
        {
            if (page != menu.StagePage.PageIndex)
                return;

            menu.BankPage.SwitchPage(0);
            menu.ScrollSnap.PageChanged.Remove(OnPageChanged);
            onReady();
        }
    }
}
