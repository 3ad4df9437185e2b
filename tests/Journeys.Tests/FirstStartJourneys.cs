/*
 * Follows a player's first and later starts: consent, the comic that covers the download, stored
 * settings, a test group, a ban, and secrets that must not leak. Each journey sets up the server's
 * settings, accounts or faults, starts or restarts the game, and then reads the screen, the
 * client's services or the recorded calls. Many of the checks need a second start, because what
 * was kept on the device shows only then. Faults are matched by path and may carry a number of
 * calls.
 */
using System.Text;
using Game.Analytics;
using Game.UI.Comics;
using PellucorSDK;
using Platform;
using Settings.Game;

namespace Journeys.Tests;

public class FirstStartJourneys : Journey
{
    [Fact]
    public void A_new_player_agrees_and_watches_the_comic_while_the_bundles_download()
    {
        Player.IsNewToTheGame = true;
        Player.Launch();
        Player.See(ScriptLocalization.Privacy_Title);
        Player.Picture("Privacy");
        // Before the player agrees, not one bundle may have been downloaded.
        Assert.Empty(Directory.GetFiles(AsyncBundles.AsyncAssetsCaching.CacheDir));

        // Holds one bundle back for three seconds, so that the progress text can be watched while
        // it changes.
        Server.SetFaults(new { Path = "*/music.zip", Kind = "Delay", Delay = "00:00:03" });
        Player.Tap(ScriptLocalization.Privacy_Agree);
        var overlay = Player.See<ComicsComponent>();
        var timeline = Player.See<Timeline>();
        HashSet<string> figures = [];
        // Add is true only for a text not seen before, so the count is checked just when the text
        // changes. With "1/9" and then "2/9" the wait ends at the second, which proves that the
        // progress moves.
        Player.Until(() => figures.Add(overlay.LoadingText) && figures.Count(text => text.Contains('/')) == 2);
        Assert.False(Player.Sees(ScriptLocalization.Comics_Skip));
        Assert.Contains(Sounds.Voices, voice => voice.Clip.Name.EndsWith("Story"));

        for (var panel = 0; panel < 6; panel++)
        {
            // Waits until 70 percent of a panel has gone by: the first picture comes at 0.7 panel
            // lengths, the sixth at 5.7. No further delay is allowed, or the picture would slip
            // into the next panel.
            Player.Until(() => timeline.Time > (panel + 0.7f) * Comic.PanelSeconds);
            Player.Picture($"Panel{panel + 1}", after: 0);
        }

        Player.SeeNo<ComicsComponent>();
        Player.WaitUntilLoaded();
        Assert.DoesNotContain(Sounds.Voices, voice => voice.Clip.Name.EndsWith("Story"));
        Assert.Equal(Player.OnServer.Id, Player.Service<ServerAuthorizationController>().CharacterId);
    }

    [Fact]
    public void A_comic_that_a_restart_cut_short_plays_again()
    {
        Player.IsNewToTheGame = true;
        Player.Launch();
        Player.Tap(ScriptLocalization.Privacy_Agree);
        Player.See(ScriptLocalization.Comics_Skip);
        Player.Picture("Skip", after: 2);
        Root.Context.Restart();
        // The old comic must have vanished, so the Skip tapped next belongs to the one that plays
        // again.
        Player.SeeNo<ComicsComponent>();
        Player.Tap(ScriptLocalization.Comics_Skip);
        Player.WaitUntilLoaded();
    }

    [Fact]
    public void The_second_start_downloads_nothing_until_a_price_changes()
    {
        Player.StartFirstTime();
        // Turns each of the three paths into a failure for up to 1000 calls, so a start that still
        // needed a download could not finish loading.
        Server.SetFaults([.. new[] { "/settings", "/assets/*", "/bundles/*" }.Select(path => new { Path = path, Calls = 1000 })]);
        Player.Quit();
        Player.Launch(scene: SplashScreen.SceneName);
        Player.WaitUntilLoaded();
        Assert.Single(Services.Calls, call => call.Text.StartsWith("LoadingTime:"));
        Assert.DoesNotContain(Services.Calls, call => call.Text.StartsWith("technical_tutorial"));

        Player.Quit();
        Server.Stop();
        // The price and the version change while the server is stopped, so it comes back with
        // both.
        Server.Settings.Constants.EnergyForBattle = 7;
        Server.Settings.Version = new Version(1, 0, 1);
        // The new settings come late at first, and failures follow. Both starts must know the
        // price 7, so it can't depend on a fresh answer each time.
        Server.SetFaults(new { Path = "/settings", Kind = "Delay" }, new { Path = "/settings", Calls = 1000 });
        Server.Start();
        for (var start = 0; start < 2; start++)
        {
            Player.Restart();
            Assert.Equal(7, Player.Service<GameSettings>().Constants.EnergyForBattle);
        }
    }

    [Fact]
    public void A_test_of_the_remote_configuration_sets_the_optional_interface()
    {
        Server.Settings.AbTestGroupKeys.Add(new() { Key = "ads.B" });
        Server.Settings.AbTestOptionalUis.Add(new() { AbTestGroup = "ads.B", UiType = AbTestOptionalUi.HideBattleAds, Show = true });
        Server.Settings.Version = new Version(1, 0, 1);
        // The key and the group joined by a dot must give "ads.B", the name under which the
        // settings above list the group.
        Server.Switch("AbTest", new { Key = "ads", Group = "B" });
        for (var start = 0; start < 2; start++)
        {
            Player.Start();
            Assert.Equal("ads.B", Player.Service<ABConfigurationController>().PellucorId);
            Assert.True(Player.Service<ABTestConfiguration>()[AbTestOptionalUi.HideBattleAds]);
            Player.Quit();
        }
    }

    [Fact]
    public void A_ban_is_told_when_it_comes_and_at_the_next_start()
    {
        Player.Start();
        Server.Prepare(Player.DeviceId, Account.New.With(character => character.Banned = true));
        // Two calls are refused, yet after a single Back the popup must stay away.
        Server.SetFaults(new { Path = "*/changes/status", Code = ErrorCode.DeniedDueToBan, Calls = 2 });
        Player.See(ScriptLocalization.Ban_Title);
        Player.Picture("Ban", after: 3);
        Player.Back();
        Player.SeeNo(ScriptLocalization.Ban_Title);

        Player.Restart();
        Player.Tap(ScriptLocalization.Ban_Button);
        Assert.Contains(Services.Calls, call => call.Text == MethodNames.ShowFAQ);

        // The lobby has told of the ban by itself. A refused call doesn't open a second popup above that one.
        Server.SetFaults(new { Path = "*/changes/status", Code = ErrorCode.DeniedDueToBan });
        // A minute leaves time for the refused call. Had it opened a second popup, one Back would
        // uncover the first and the last check would fail.
        Player.Pass(60);
        Player.Back();
        Player.Pass(1);
        Assert.False(Player.Sees(ScriptLocalization.Ban_Title));
    }

    [Fact]
    public void No_secret_is_logged_or_stored_in_the_clear()
    {
        Player.StartFirstTime();
        var model = Player.Service<ServerAuthorizationModel>();
        // Read while the game is running, since the services are gone after Quit.
        List<string> secrets = [model.AccessToken.Current, model.Secret.Current, OrvellId.CurrentAccount!.Token, Device.Id];
        secrets.AddRange([SettingsHelper.RemoteConfigsPassword, SettingsHelper.OrvellIdPassword, SettingsHelper.SdkFileVector]);
        // The second start works with stored credentials, so its log and calls are searched as
        // well.
        Player.Restart();
        var said = Player.Logged.Select(line => line.Text).Concat(Server.Logged).Concat(Services.Calls.Select(call => call.Text)).ToList();
        // Both sides are shut down before their folders are read, so that the files are complete
        // and no longer being written.
        Player.Quit();
        Server.Stop();

        var files = new[] { Player.DataFolder, Server.DataFolder }.SelectMany(folder => Directory.GetFiles(folder, "*", SearchOption.AllDirectories));
        // Latin1 turns each byte into one character, so binary files can be searched for plain
        // text too. Files whose names begin with device.json are left out.
        foreach (var file in files.Where(file => !Path.GetFileName(file).StartsWith("device.json")))
            Assert.False(secrets.Exists(Encoding.Latin1.GetString(File.ReadAllBytes(file)).Contains), file);
        Assert.DoesNotContain(said, line => secrets.Exists(line.Contains));
    }
}
