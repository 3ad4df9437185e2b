using Game.UI.Views;
using Platform;

namespace Journeys.Tests;

public class SettingsJourneys : Journey
{
    [Fact]
    public void Every_choice_takes_effect_at_once_and_outlasts_a_restart()
    {
        Player.IsDebugBuild = false;
        Player.Start();
        var other = Terms.Languages.Find(language => language != Terms.Language)!;
        OpenSettings();
        Player.Picture("Window");
        Assert.True(Root.Audio.Music.Current && Root.Audio.Sound.Current);

        Player.Tap("Switch", near: ScriptLocalization.SettingsWindow_Music);
        Player.Tap("Switch", near: ScriptLocalization.SettingsWindow_Sound);
        Player.Tap(QualityPopup.GetLocalizedText(Root.Quality.Level));
        Player.Tap(ScriptLocalization.SettingsGraphicsLow);
        Player.Tap("30");
        Player.Picture("Quality");
        Player.Back();
        Player.SeeNo<QualityPopup>();
        Player.Tap(LanguagePopup.NameOf(Terms.Language));
        Player.Tap(LanguagePopup.NameOf(other));
        Player.Picture("Language");
        Player.Back();
        Player.See(ScriptLocalization.SettingsGraphicsLow);
        Player.Picture("Changed");
        AssertChosen();
        Player.Back();
        Player.GoTo(MenuPageType.Hero);
        Assert.Contains(Sight.Texts(), text => text.StartsWith(ScriptLocalization.Level_Short));

        Player.Restart();
        AssertChosen();

        void AssertChosen() => Assert.Equal(
            (false, false, 30, 0, other), (Root.Audio.Music.Current, Root.Audio.Sound.Current, Screen.FrameRate, Screen.Quality, Terms.Language));
    }

    [Fact]
    public void Notification_switches_count_once_the_server_has_them()
    {
        Player.Start(Account.Ready.With(character => character.Settings.DisabledPushNotifications = [PushNotificationSettingType.Competition]));
        OpenSettings();
        Player.Tap(ScriptLocalization.SettingsWindow_Choose);
        Player.Tap("Switch", near: ScriptLocalization.Notifications_Store);
        Player.Picture("Notifications");
        var notifications = Player.Service<PushNotificationsController>();

        Server.SetFaults(new { Path = "*/settings/push", Status = 500, Calls = 1 });
        Player.Expect("500");
        Player.Tap(ScriptLocalization.Notifications_Save);
        Player.Until(() => !Player.See<NotificationPopup>().SpinnerActive);
        Assert.True(notifications.IsNotifEnabled(PushNotificationSettingType.Store));

        Player.Tap(ScriptLocalization.Notifications_Save);
        Player.SeeNo<NotificationPopup>();
        Assert.Equal([PushNotificationSettingType.Store, PushNotificationSettingType.Competition], Player.OnServer.Settings.DisabledPushNotifications);
        Assert.False(notifications.IsNotifEnabled(PushNotificationSettingType.Store));
        Assert.Contains(Services.Calls, call => call.Text.Contains("ButtonName=notif_Store, ButtonStatus=off"));
    }

    [Fact]
    public void Only_links_with_an_address_have_a_button()
    {
        Player.ClientSettings["SupportMail"] = "help@example.org";
        Player.ClientSettings["YoutubeLink"] = "https://example.org/videos";
        Player.Start();
        OpenSettings();
        Player.See("glyph/play");
        Assert.False(Player.Sees("glyph/thumbUp") || Player.Sees(ScriptLocalization.SettingsWindow_Terms));
        Player.Picture("Links");

        Player.Tap("Id");
        Assert.Equal($"{Player.OnServer.Id}", Device.Clipboard);
        var mail = Player.See<SettingsWindow>().SupportMailAddress;
        Assert.Matches($@"^mailto:help@example\.org\?subject=[\w%]+&body=User%20ID:{Player.OnServer.Id},%20Version:\S+%0D%0A%0D%0A$", mail);
    }

    void OpenSettings()
    {
        Player.Tap(ScriptLocalization.SettingsWindow_Title);
        Player.See<SettingsWindow>();
    }
}
