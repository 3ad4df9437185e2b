using Game.UI;
using Game.UI.Presets;
using Game.UI.Views;
using Platform;

namespace Journeys.Tests;

public class ShellJourneys : Journey
{
    [Fact]
    public void The_splash_leads_through_the_loading_screen_to_the_menu()
    {
        Player.Launch(scene: SplashScreen.SceneName);
        Player.Picture("Splash", after: 1.35);
        Player.See<MainPreloaderProgressComponent>();
        Player.Picture("StartUp", after: 0.7);
        Player.WaitUntilLoaded();
        Player.See<MainMenu>();
    }

    [Fact]
    public void Each_illustration_of_the_loading_screen_has_a_text_that_fits()
    {
        foreach (var illustration in LoadingScreenIconsPreset.Standard().Images)
        {
            Player.Restart();
            Sight.All<PreloaderViewComponent>(Find.Children | Find.Inactive).Single().LoadingScreenIconsPreset.Images = [illustration];
            Player.Service<IPreloader>().Open(Root.Context.Lifetime);
            Player.See(ScriptLocalization.Get($"{illustration.SkillType}_Name"));
            Player.Picture($"Loading{illustration.SkillType}", after: 1.5);
        }
    }

    [Fact]
    public void A_server_that_was_gone_is_asked_again_when_the_player_says_so()
    {
        Player.Start();
        Server.Stop();
        Player.See<ServicePopupComponent>();
        Player.Picture("LostRequest");

        Server.Start();
        Player.Tap(ScriptLocalization.retry);
        Player.SeeNo<ServicePopupComponent>();
        Player.Until(() => !Player.Service<ServiceSpinnerController>().IsVisible);
    }

    [Fact]
    public void Toast_spinner_and_maintenance_show_over_the_menu()
    {
        Player.Start();
        Player.Service<ToastController>().Show(ScriptLocalization.NotEnoughEnergy);
        Player.Service<ServiceSpinnerController>().Show();
        Player.See(ScriptLocalization.NotEnoughEnergy);
        Player.Picture("ToastAndSpinner");

        Player.Service<ServicePopupController>().ShowMaintenancePopup();
        Player.See<ServicePopupComponent>();
        Player.Picture("Maintenance");
    }

    [Fact]
    public void The_back_key_in_the_menu_asks_before_it_quits()
    {
        Player.Start();
        Player.Back();
        Player.See<InfoPopup>();
        Player.Picture("Leaving");
        Player.Back();
        Player.SeeNo<InfoPopup>();

        Player.Back();
        Player.Tap(ScriptLocalization.OK);
        Assert.False(FrameLoop.IsRunning);
    }

    [Fact]
    public void The_back_key_does_not_ask_to_quit_while_the_popups_of_the_start_are_still_to_come()
    {
        Player.GetsCalendarAtStart = true;
        Player.LongestAnswer = 2;
        Player.Launch(Account.Ready.MissionDone(1, 4));
        Player.Until(() =>
        {
            if (!Player.Sees<CalendarRewardWindow>())
                Player.Back();
            Assert.False(Player.Sees<InfoPopup>());
            return Player.Sees<CalendarRewardWindow>();
        });
        Player.Back();
        Player.SeeNo<CalendarRewardWindow>();
        Player.LongestAnswer = 0;
        Player.Back();
        Player.See<InfoPopup>();
    }

    [Fact]
    public void The_back_key_asks_to_quit_though_what_the_popups_wait_for_never_comes()
    {
        Player.Boot();
        Server.SetFaults(new { Path = "*/mail/list", Kind = "Delay", Delay = TimeSpan.FromMinutes(1) });
        Player.AwaitsAnswers = false;
        Scene.Load(GameClient.GameScene);
        Player.WaitUntilLoaded();
        Player.Back();
        Player.Pass(1);
        Assert.False(Player.Sees<InfoPopup>());
        Player.Pass(30);
        Player.Back();
        Player.See<InfoPopup>();
    }

    [Fact]
    public void Enter_gives_the_highlighted_answer_which_for_what_cannot_be_undone_is_to_let_it_be()
    {
        Player.Start();
        var answers = new List<string>();
        Ask(EButtonColor.Gold, EButtonColor.Red);
        Ask(EButtonColor.Red, EButtonColor.Green);
        Player.Press(Key.Enter);
        Player.Pass(Interface.DoubleClickSeconds);
        Player.Press(Key.Enter);
        Player.SeeNo<InfoPopup>();
        Assert.Equal(["no", "yes"], answers);

        void Ask(EButtonColor yes, EButtonColor no)
        {
            Player.Service<UIConfig>().InfoPopup.Open(
                new() { AcceptEvent = () => answers.Add("yes"), CancelEvent = () => answers.Add("no"), ButtonOkColor = yes, ButtonCancelColor = no });
            Player.Pass(1);
        }
    }

    [Fact]
    public void The_back_key_closes_what_lies_in_front_also_after_a_toast()
    {
        Player.Start();
        var views = Player.Service<UIConfig>();
        views.InfoPopup.Open(new() { Title = "First" });
        Player.See("First");
        Player.Service<ToastController>().Show("Toast");
        Player.See("Toast");
        views.QuestWindow.Open(new QuestWindowData());
        Player.SeeNo("First");
        Player.Back();
        Player.SeeNo<QuestWindow>();
        Player.See("First");
        Player.Back();
        Player.SeeNo<InfoPopup>();
    }

    [Fact]
    public void What_the_pause_of_a_battle_covers_is_there_again_and_the_back_key_keeps_its_effect()
    {
        Player.Start(Account.Ready.MissionDone(1, 4));
        Player.StartMission(1, 5);
        Player.FightUntil(() => Player.World is { Control.IsPlaying: true });
        var views = Player.Service<UIConfig>();
        views.InfoPopup.Open(new() { Title = "Late" });
        Player.See("Late");
        views.PauseWindow.Open();
        Player.SeeNo("Late");
        Player.Back();
        Player.See("Late");
        Player.Back();
        Player.SeeNo<InfoPopup>();
        Player.Back();
        Player.See<PauseWindow>();
    }
}
