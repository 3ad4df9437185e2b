using Game;
using Game.Core;
using Game.UI.Base.Controllers;
using Platform;

namespace Client.Tests.App;

public class PopupTests : ClientTest
{
    readonly List<string> said = [];

    public PopupTests() => Start();

    static ServicePopupController Popups => Service<ServicePopupController>();

    [Fact]
    public void A_lost_connection_is_told_once_in_a_run_and_its_button_starts_anew()
    {
        var (popups, run) = (Popups, Program.Lifetime);
        popups.OnVisibilityChanged.Subscribe(run, () => said.Add($"{popups.IsVisible}"));
        popups.ShowNoInternetPopup();
        popups.ShowServerNotReachablePopup();
        Pass(1.9);
        Assert.False(popups.IsVisible);
        Pass(0.5);
        Assert.False(popups.Show(new("", "", "")));

        Player.Tap(ScriptLocalization.offline_re);
        Assert.False(popups.IsVisible);
        Pass(3);
        Assert.True(run.IsTerminated && Program.IsReady);
        Assert.Equal(["True"], said);
        Assert.False(popups.Show(new("an answer that comes too late", "", "")));
    }

    [Fact]
    public void A_lost_connection_that_another_popup_kept_back_is_not_told_later()
    {
        Popups.ShowMaintenancePopup();
        Popups.ShowNoInternetPopup();
        Pass(3);
        Popups.CloseCurrentPopup();
        Popups.ShowNoInternetPopup();
        Pass(3);
        Assert.False(Popups.IsVisible);
    }

    [Fact]
    public void A_service_popup_can_be_answered_whatever_else_blocks_the_screen()
    {
        Views.CheckServerConnection.Open();
        Windows.BlockInputRealtime(100);
        Service<IPreloader>().Open(Program.Lifetime);
        Popups.ShowPacketLostPopup(() => said.Add("again"), () => said.Add("anew"));
        Service<ServiceSpinnerController>().Show();
        Pass(0.5);
        Player.Tap(ScriptLocalization.retry);
        Assert.Equal(["again"], said);
    }

    [Fact]
    public void Two_accounts_wait_for_the_players_choice()
    {
        var chosen = Popups.ShowConflictPopup();
        Pass(0.5);
        Assert.False(chosen.IsCompleted);
        Player.Tap(ScriptLocalization.exit);
        Assert.True(chosen.IsCompleted && !FrameLoop.IsRunning);
    }

    [Fact]
    public void Toasts_follow_one_another_after_a_pause_and_a_text_waits_only_once()
    {
        foreach (var text in new[] { "a", "a", "a", "b" })
            Service<ToastController>().Show(text);
        List<(string? Text, float Since)> seen = [(null, 0)];
        for (var i = 0; i < 15 * 60; i++)
        {
            Frames(1);
            var text = Views.ToastNotification.View?.NotificationText!.Text;
            if (text != seen[^1].Text)
                seen.Add((text, Clock.RealNow));
            Assert.False(Ui.Resolve<UIOpenWindowsHandler>()!.HasOpenWindows);
        }

        Assert.Equal([null, "a", null, "a", null, "b", null], seen.Select(one => one.Text));
        Assert.InRange(seen[3].Since - seen[2].Since, 0.99f, 1.05f);
    }

    [Fact]
    public void Dialogs_come_one_after_another_and_one_may_ask_for_the_next()
    {
        var dialogs = Service<NativePopupsController>();
        var second = new NativePopupData("second", "") { OnDismissAction = () => said.Add("dismissed") };
        var first = new NativePopupData("first", "");
        first.AddAction("More", () =>
        {
            dialogs.ShowNativePopup(second);
            said.Add(Dialogs.Current!.Title);
        });
        dialogs.ShowNativePopup(first);
        Host.Answer("More");
        Frames(2);

        // The key that closes a dialog does nothing else.
        Host.Press(Key.Escape);
        Frames(2);
        Assert.Equal(["second", "dismissed"], said);
        Assert.Null(Views.InfoPopup.View);
    }

    [Fact]
    public void Dialogs_end_with_their_run_and_without_an_answer()
    {
        Program.UserContext!.Resolve<FacebookSocialPlatform>()!.Authenticate();
        Service<NativePopupsController>().ShowNativePopup(new("old", "") { OnDismissAction = () => said.Add("dismissed") });
        Program.Restart();
        Pass(3);
        Assert.Null(Dialogs.Current);
        Assert.Empty(said);
    }

    [Fact]
    public void The_back_key_in_the_menu_asks_before_it_quits()
    {
        Interface.Enabled = false;
        PressBack();
        Assert.Null(Views.InfoPopup.View);

        Interface.Enabled = true;
        PressBack();
        PressBack();
        Assert.True(Views.InfoPopup.View == null && FrameLoop.IsRunning);

        PressBack();
        Player.Tap(ScriptLocalization.OK);
        Assert.False(FrameLoop.IsRunning);

        void PressBack()
        {
            Host.Press(Key.Escape);
            Pass(0.4);
        }
    }

    [Fact]
    public void The_back_key_opens_nothing_behind_a_service_popup_or_the_spinner()
    {
        Popups.ShowMaintenancePopup();
        Host.Press(Key.Escape);
        Assert.Null(Views.InfoPopup.View);

        Popups.CloseCurrentPopup();
        Service<ServiceSpinnerController>().Show();
        Host.Press(Key.Escape);
        Assert.Null(Views.InfoPopup.View);
    }

    [Fact]
    public void A_blocker_counts_as_a_window_until_its_real_time_is_over()
    {
        Service<TimerController>().Scale(Program.Lifetime, 0);
        Views.BlockerTouch.Open(new(2));
        Pass(1.9);
        Assert.True(Ui.Resolve<UIOpenWindowsHandler>()!.HasOpenWindows);
        Pass(0.2);
        Assert.False(Ui.Resolve<UIOpenWindowsHandler>()!.HasOpenWindows);
    }
}
