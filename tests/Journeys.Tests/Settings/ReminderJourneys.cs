using Game.Core;
using Game.Social;
using Game.UI;
using Game.UI.Views;
using Platform;

namespace Journeys.Tests;

/// <summary>What happens when the player leaves and comes back.</summary>
public class ReminderJourneys : Journey
{
    [Fact]
    public void Minimising_schedules_the_reminders_and_restoring_cancels_them()
    {
        Player.Start(Account.Ready.Energy(20).InClan(ClanMemberType.Warrior));
        Player.Until(() => Player.Service<UserClanController>().InClan);
        var clanEnergy = Player.Service<UserClanEnergyController>();
        clanEnergy.RequestEnergy();
        Player.Until(() => !clanEnergy.CanRequestEnergy);

        Player.Service<TimerController>().AddTimer(new TimerInfo(TimerKind.ChestAd, Root.ServerTime.AddMinutes(1)));
        var all = Reminders();
        Assert.Equal([MobileNotificationType.Energy, MobileNotificationType.ChestAd, MobileNotificationType.EnergyRequest,
            MobileNotificationType.CalendarReward], all.Keys);
        Assert.Equal(Player.Service<UserEnergyController>().GetFullTimeRecoveryEnergy(), all[MobileNotificationType.Energy], tolerance: 2);
        Assert.Equal(300, all[MobileNotificationType.ChestAd]);
        Assert.Equal(TimeSpan.FromHours(8).TotalSeconds, all[MobileNotificationType.EnergyRequest], tolerance: 10);
        Assert.Equal((Player.OnServer.QuestsData.NextQuestUpdateTimeUtc - Root.ServerTime).TotalSeconds,
            all[MobileNotificationType.CalendarReward], tolerance: 2);
        Assert.Empty(Notifications.Scheduled);

        Player.Service<PushNotificationsController>().DisabledNotifs = [PushNotificationSettingType.Chest, PushNotificationSettingType.Clan];
        Assert.Equal([MobileNotificationType.Energy, MobileNotificationType.CalendarReward], Reminders().Keys);

        Player.Service<PushNotificationsController>().DisabledNotifs = [];
        Player.Minimise(TimeSpan.FromSeconds(300));
        Assert.Equal([new((int)MobileNotificationType.ChestAd)], Player.Service<MobileNotificationsController>().ReceivedNotifications);
    }

    [Fact]
    public void Only_a_pause_beyond_five_minutes_restarts_and_the_battle_can_be_taken_up()
    {
        Player.Start(Account.Ready.Strong());
        Player.StartMission(1, 1);
        Player.FightUntil(() => Player.Session.GetCurrentSessionStepIndex >= 2);
        Player.Until(() => Player.World != null && !Player.Service<IPreloader>().IsOpen);
        var lastWon = Player.Session.GetGameSession().RestoreMissionLevel.Step.Index;
        var run = Root.Context.Lifetime;

        Player.Minimise(TimeSpan.FromSeconds(300));
        Player.Pass(1);
        Assert.False(run.IsTerminated);

        Player.Minimise(TimeSpan.FromSeconds(301));
        Player.Until(() => run.IsTerminated);
        Player.See(ScriptLocalization.SessionRestorePopup_Title);
        Player.Tap(ScriptLocalization.OK);
        Player.Until(() => Player.World != null);
        Assert.Equal((1, 1), (lastWon, Player.Session.GetCurrentSessionStepIndex));
    }

    [Fact]
    public void A_tapped_chest_reminder_leads_to_the_shop_and_the_other_popups_wait()
    {
        Player.GetsCalendarAtStart = true;
        Player.Launch();
        Notifications.Schedule(new("Chest", "", Clock.Utc, $"{(int)MobileNotificationType.ChestAd}"));
        Player.Answer("Open");
        Player.WaitUntilLoaded();
        Player.Until(() => Player.See<MainMenu>().CurrentPage == (int)MenuPageType.Bank);
        Player.Pass(1);
        Assert.False(Player.Sees<CalendarRewardWindow>());
        Assert.Single(Services.Calls, call => call.Text.StartsWith("PushNotificationStatus"));

        Player.GoTo(MenuPageType.Stage);
        Player.See<CalendarRewardWindow>();
    }

    [Fact]
    public void The_rating_is_asked_for_once_in_a_run_until_the_player_has_answered()
    {
        Player.ClientSettings["BundleId"] = "org.example.game";
        Player.Start();
        ClaimCalendarAndClose();
        Assert.Equal(ScriptLocalization.RateUs_Title, Dialogs.Current?.Text);
        Player.Answer(ScriptLocalization.ForcedUpdatePopup_Later);
        Player.Service<RateUsController>().TryToShow();
        Player.Tap(ScriptLocalization.SettingsWindow_Title);
        Player.See<SettingsWindow>();
        Player.Back();
        Player.Pass(1);
        Assert.Null(Dialogs.Current);

        NextDay();
        Player.Answer(ScriptLocalization.Cancel);
        Player.Frames(2);
        NextDay();
        Assert.Null(Dialogs.Current);

        void NextDay()
        {
            Player.Quit();
            Server.MoveClock(TimeSpan.FromDays(1));
            Player.Start();
            ClaimCalendarAndClose();
        }
    }

    [Fact]
    public void The_rating_waits_for_the_popups_behind_the_calendar()
    {
        Player.ClientSettings["BundleId"] = "org.example.game";
        Player.GetsCalendarAtStart = Player.GetsOffersAtStart = true;
        Player.Start(Account.Ready.ChapterDone(1));
        Player.See<CalendarRewardWindow>();
        Player.Service<CalendarRewardController>().CalendarRewardClaimAll(null);
        Player.Until(() => !Player.Service<CalendarRewardController>().HaveUnclaimedReward);
        Player.Back();
        Player.See<TriggeredOfferPopup>();
        Assert.Null(Dialogs.Current);

        Player.Back();
        Player.Until(() => Dialogs.Current?.Text == ScriptLocalization.RateUs_Title);
    }

    void ClaimCalendarAndClose()
    {
        var calendar = Player.Service<CalendarRewardController>();
        Player.Tap(Player.See<CalendarRewardHudButton>());
        Player.See<CalendarRewardWindow>();
        calendar.CalendarRewardClaimAll(null);
        Player.Until(() => !calendar.HaveUnclaimedReward);
        Assert.Null(Dialogs.Current);
        Player.See<CalendarRewardWindow>().CloseAll();
        Player.Pass(1);
    }

    /// <summary>Leaves for a moment, and gives the seconds after which each reminder would have come.</summary>
    Dictionary<MobileNotificationType, double> Reminders()
    {
        Player.Host.Minimise();
        var scheduled = Notifications.Scheduled.ToDictionary(note => (MobileNotificationType)int.Parse(note.Data), note => (note.At - Clock.Utc).TotalSeconds);
        Player.Host.Restore();
        return scheduled;
    }
}
