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
}
