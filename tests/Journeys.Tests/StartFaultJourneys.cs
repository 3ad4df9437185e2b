/*
 * Starts the game against a server that is told to fail at chosen paths, and checks whether the
 * start ends in a popup, a restart or the lobby. The faults have to be set before the launch that
 * is to meet them. Journeys that end in a popup mostly hand it to Recover, which lifts the faults,
 * taps the popup's button and expects one more restart than before. Restarts are counted from the
 * player's log, while Fail and AwaitAnswers work on the server's faults and the log of the calls.
 */
using AsyncBundles;
using Game.Analytics;
using Game.Net;
using Game.Shop;
using Game.Social;
using Platform;

namespace Journeys.Tests;

/// <summary>Whatever goes wrong during a start ends in going on, a popup or one restart, and the start after it succeeds.</summary>
public class StartFaultJourneys : Journey
{
    /// <summary>
    /// The status is set for the kinds without a use for 503 too, because the popup's expected
    /// title is chosen by status == 503 alone.
    /// </summary>
    static readonly (string Kind, int Status)[] faults = [("DropBefore", 500), ("Status", 500), ("Status", 503), ("Nonsense", 500), ("Half", 500)];

    /// <summary>
    /// xUnit makes a new instance for each row of a theory, so this runs before every single case.
    /// </summary>
    public StartFaultJourneys()
    {
        // Another version than the built-in one, so that the settings are downloaded too.
        Server.Settings.Version = new Version(2, 0, 1);
        Player.Expect("[ABL]", "fail AsyncReference", "Orvell", "Json", "Can't read cached");
    }

    /// <summary>
    /// Counts over the whole log, so a journey that has seen restarts already must compare with an
    /// earlier value.
    /// </summary>
    int Restarts => Player.Logged.Count(line => line.Text.EndsWith("Restarting Begin"));
    bool IsSignedIn => Player.Service<ServerAuthorizationController>().Authorized;

    [Theory]
    [InlineData("*/diagnostics/ping", false)]
    [InlineData("*/startup/metadata", true)]
    [InlineData("/settings", false)]
    [InlineData("/assets/*", false)]
    [InlineData("/bundles/comics.zip", false)]
    [InlineData("/bundles/chapter-2.zip", false)]
    [InlineData("*/account/register", false)]
    [InlineData("*/authenticate/guest", true)]
    public void A_step_that_fails_ends_in_a_popup_that_starts_anew(string path, bool tellsOfMaintenance)
    {
        // Only the comics row is played as a newcomer, who must agree to the privacy terms before
        // the popup can be awaited.
        Player.IsNewToTheGame = path.Contains("comics");
        foreach (var (kind, status) in faults)
        {
            // Taken before the launch, so that the comparison below shows that the failure alone
            // restarts nothing; the one restart comes from the tap in Recover.
            var restarts = Restarts;
            Server.SetFaults(new { Path = path, Kind = kind, Status = status, Calls = 1000 });
            Player.Launch(Account.Ready);
            if (Player.IsNewToTheGame)
                Player.Tap(ScriptLocalization.Privacy_Agree);

            var popup = Player.See<ServicePopupComponent>();
            Assert.Equal(tellsOfMaintenance && status == 503 ? ScriptLocalization.server_maintenance : ScriptLocalization.warning, popup.Title);
            if (path.StartsWith("/bundles"))
                Assert.Equal(ScriptLocalization.StartFailed_Text, popup.Text);
            if (path == "*/diagnostics/ping")
                Assert.Equal(ScriptLocalization.offline_text, popup.Text);
            // The popup has to hold the start: no restart has begun behind it and the context is
            // not ready.
            Assert.Equal(restarts, Restarts);
            Assert.False(Root.Context.IsReady);
            Recover(popup);
            // Recover has just completed a start, so the next fault is met on another device.
            Player.SwitchDevice($"after {kind} {status}");
        }
    }

    [Fact]
    public void What_the_server_could_not_tell_at_first_is_asked_again()
    {
        // Written without a leading star: Fail adds it for the server, and LastAnswer looks for
        // the bare path in the log.
        string[] atStart =
        [
            "/clan/status", "/clan/join/status", "/clan/join/list", "/clan/assist/state", "/clan/energy/state", "/clan/message/list", "/mail/list",
            "/quests/get", "/reward/online/get", "/ad/availability/count", "/ad/availability/time", "/market/special/enable",
            "/cvc/tournaments", "/pvp/tournaments", "/ladder/tournaments",
        ];
        Player.Expect("500");
        Server.Settings.Constants.NumberOfLogInsToShowSpecialOffers = 0;
        Fail(atStart);
        Player.Start(Account.Ready.InClan());
        AwaitAnswers(atStart);
        // An answer in the log is not enough; it must also have reached the features that show it.
        Assert.NotEmpty(Player.Service<QuestController>().QuestItems);
        Assert.NotEmpty(Player.Service<UserOnlineTimeRewardController>().RewardInfoList);
        Player.Until(() => Player.Service<UserClanChatController>().Messages.Count > 0);
        Player.Until(() => Player.Service<RewardedVideoController>().AdIsAvailable(AdAction.GetGold));
        foreach (var name in (string[])[ScriptLocalization.competition_general_name, ScriptLocalization.competition_pvp_name, ScriptLocalization.Ladder_Name])
            Player.See(name);

        // These come with the profile, and are asked for on another day or when the player comes back.
        string[] later = ["/calendar/reward/get", "/market/trigger/get", "/market/special/get", "/character/energy"];
        // Without this an Ok from the first start could still be the last answer in the log, and
        // AwaitAnswers would be content before anything was asked again.
        Player.Service<RpcController>().Logs.Clear();
        Fail(later);
        Player.Skip(TimeSpan.FromDays(1));
        Player.Minimise(TimeSpan.FromSeconds(5));
        Player.Service<BankOffersController>().OnStageChanged.Fire();
        AwaitAnswers(later);
    }

    [Theory]
    [InlineData("/configs")]
    [InlineData("/orvell/v1/init")]
    public void The_start_goes_on_without_what_can_be_done_without(string path)
    {
        foreach (var (kind, status) in faults)
        {
            Server.SetFaults(new { Path = path, Kind = kind, Status = status, Calls = 1000 });
            Player.Start();
            // All five faults must leave a signed-in player without a popup, and the restarts are
            // compared with zero, not with an earlier count.
            Assert.True(IsSignedIn && Restarts == 0 && !Player.Sees<ServicePopupComponent>());
            Player.Quit();
        }
    }

    /// <summary>
    /// The number is how many pings are merely delayed before one is dropped: with 2, the third is
    /// lost.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void One_lost_sign_of_life_leaves_no_popup_over_the_lobby(int answeredBefore)
    {
        const string ping = "*/diagnostics/ping";
        Server.SetFaults(new { Path = ping, Kind = "Delay", Calls = answeredBefore }, new { Path = ping, Kind = "DropBefore" });
        Player.Launch();
        Player.Until(() => Player.Sees<ServicePopupComponent>() || Root.Context.IsReady);
        // The first outcome may be a ready lobby, so time passes for a late popup to show itself
        // over it.
        Player.Pass(5);
        // Two flags that differ mean exactly one is true: a popup over a ready lobby fails, and so
        // does having neither.
        Assert.NotEqual(Root.Context.IsReady, Player.Sees<ServicePopupComponent>());
    }

    [Fact]
    public void Without_a_server_the_popup_waits_for_one()
    {
        Player.Launch();
        Server.Stop();
        var popup = Player.See<ServicePopupComponent>();
        // The server must be back before Recover taps, since that tap has to lead to a complete
        // start.
        Server.Start();
        Recover(popup);
    }

    [Fact]
    public void A_server_that_goes_after_its_first_sign_of_life_is_missed()
    {
        Player.Launch();
        // Early in the start the context or the controller may still be null; comparing with true
        // keeps waiting through that.
        Player.Until(() => Root.Context.Live()?.Resolve<RpcController>()?.Connected == true);
        Server.Stop();
        var popup = Player.See<ServicePopupComponent>();
        Server.Start();
        Recover(popup);
    }

    [Fact]
    public void The_profile_goes_ahead_of_what_other_features_ask_at_the_start()
    {
        Player.Start();
        var calls = Player.Service<RpcController>().Logs.Collection.Where(entry => entry.Io == PacketLogIO.Call).Select(entry => entry.Key.Split('/')[^1]);

        // One may be on its way already.
        Assert.InRange(calls.TakeWhile(call => call != "profile").Except(["ping", "metadata", "register", "guest", "link"]).Count(), 0, 1);
    }

    [Fact]
    public void A_network_that_is_lost_at_each_first_start_restarts_the_game_once_and_then_asks()
    {
        // Slow enough for the bundles to be there first; from then on the first start listens.
        Server.SetFaults(new { Path = "*/account/register", Status = 504, Calls = 1000 }, new { Path = "/assets/*", Kind = "Delay", Delay = "00:00:03" });
        Player.Launch();
        var popup = Player.See<ServicePopupComponent>();
        Player.Pass(10);
        // Ten seconds behind the popup may not bring a second restart. Recover then adds exactly
        // one to whatever the count is.
        Assert.True(Restarts <= 1 && !Root.Context.IsReady);
        Recover(popup);
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("garbled")]
    public void Damaged_files_are_fetched_again(string damage)
    {
        Player.Start();
        Player.Quit();
        // Reaches the files directly inside the first level of folders; those in the data folder
        // itself or deeper down stay whole. The game has quit before, so it starts with the damage
        // in place.
        foreach (var file in Directory.GetDirectories(Player.DataFolder).SelectMany(Directory.GetFiles).Where(file => !file.EndsWith(".copy")))
        {
            var bytes = File.ReadAllBytes(file);
            // Overwrites the second quarter and keeps the length: of 400 bytes, 100 to 199 become
            // 0xFF. Cutting keeps the first 200 instead.
            if (damage == "garbled")
                bytes.AsSpan(bytes.Length / 4, bytes.Length / 4).Fill(0xFF);
            File.WriteAllBytes(file, damage == "cut" ? bytes[..(bytes.Length / 2)] : bytes);
        }

        // What the device keeps is set aside; bundles are fetched again without a word.
        Player.Expect("it was set aside");
        Player.Launch();
        Player.Frames(2);
        // Waits for either outcome, so that a popup ends the wait and the checks below decide.
        Player.Until(() => Root.Context.IsReady || Player.Sees<ServicePopupComponent>());
        Assert.True(IsSignedIn);
        Assert.Equal(0, Restarts);
    }

    [Fact]
    public void Settings_with_one_wrong_digit_are_fetched_again()
    {
        Player.Start();
        Player.Quit();
        var file = Path.Combine(Player.DataFolder, "ServerGameSettings", "GameSettings.json");
        var bytes = File.ReadAllBytes(file);
        byte[] damaged = [.. bytes];
        // Raises the first digit from 1 to 8 found in the second half, such as 4 to 5. The length
        // and the form of the JSON stay intact, so only a value is wrong. A 9 is passed over
        // because the next byte is no digit.
        damaged[Array.FindIndex(bytes, bytes.Length / 2, value => value is >= (byte)'1' and < (byte)'9')]++;
        File.WriteAllBytes(file, damaged);
        Player.Start();
        Assert.Equal(bytes, File.ReadAllBytes(file));
    }

    [Theory]
    [InlineData("ServerGameSettings")]
    [InlineData("GameData")]
    [InlineData(AsyncAssetsCaching.DirName)]
    public void A_folder_that_cannot_be_made_ends_in_a_popup(string folder)
    {
        Player.Expect("There is no place", "can't be made");
        // A file under the folder's name keeps the folder from being made. The data folder itself
        // may not exist before the first launch, so it is created first.
        var obstacle = Path.Combine(Directory.CreateDirectory(Player.DataFolder).FullName, folder);
        File.WriteAllText(obstacle, "");
        Player.Launch();
        var popup = Player.See<ServicePopupComponent>();
        // The obstacle must go before the tap, or the new start would meet it again.
        File.Delete(obstacle);
        Recover(popup);
    }

    [Fact]
    public void Another_test_group_at_the_sign_in_restarts_the_game_once()
    {
        Server.Switch("AbTestGroup", "trial.B");
        Player.Launch();
        Player.Until(() => Restarts == 1);
        Player.WaitUntilLoaded();
        Assert.Equal("trial.B", Player.Service<ABConfigurationController>().ValidatedAbTestGroup);

        // The group has been taken over by now, so a further start may not add to the count.
        Player.Restart();
        Assert.Equal(1, Restarts);
    }

    [Theory]
    [InlineData(UpdateRequirement.UpdateRecommended, true)]
    [InlineData(UpdateRequirement.UpdateRequired, false)]
    public void Only_a_recommended_update_can_be_put_off(UpdateRequirement requirement, bool goesOn)
    {
        Server.Switch("UpdateRequirement", requirement);
        Player.Launch();
        Player.See(ScriptLocalization.update_up);
        Dialogs.Dismiss();
        Player.Pass(2);
        // Put off, a recommended update gives a signed-in player and no popup; a required one is
        // still shown after the dismissal, with nobody signed in.
        Assert.Equal((goesOn, !goesOn), (IsSignedIn, Player.Sees(ScriptLocalization.update_up)));
    }

    [Fact]
    public void A_first_start_that_is_killed_again_and_again_gets_there_in_the_end()
    {
        Player.IsNewToTheGame = true;
        Player.Launch();
        Player.Tap(ScriptLocalization.Privacy_Agree);
        // Lets each launch live two frames longer than the last, 1, 3, 5 and so on, so that the
        // kill falls at ever later points of the start.
        for (var frames = 1; !Player.Sees(ScriptLocalization.Comics_Skip); frames += 2)
        {
            Player.Kill();
            Player.Launch();
            Player.Frames(frames);
        }

        Player.PassFirstStart();
        Assert.Equal(Player.OnServer.Id, Player.Service<ServerAuthorizationController>().CharacterId);
    }

    /// <summary>
    /// Three failed calls for each path, after which the server answers again; the journeys wait
    /// for that later answer.
    /// </summary>
    void Fail(string[] paths) => Server.SetFaults([.. paths.Select(path => new { Path = "*" + path, Status = 500, Calls = 3 })]);

    void AwaitAnswers(string[] paths)
    {
        foreach (var path in paths)
            Player.Until(() => LastAnswer(path)?.EndsWith("[Ok:200]") == true, what: $"an answer of {path}");
    }

    /// <summary>
    /// The space and bracket after the path keep a longer path with the same beginning from
    /// matching. Null means no response yet, which AwaitAnswers treats as not answered.
    /// </summary>
    string? LastAnswer(string path) =>
        Player.Service<RpcController>().Logs.Collection.LastOrDefault(entry => entry.Io == PacketLogIO.Response && entry.Key.Contains($"{path} ["))?.Key;

    void Recover(ServicePopupComponent popup)
    {
        // Must be read before the tap, because the tap is what begins the restart.
        var restarts = Restarts;
        Server.SetFaults();
        Player.Tap(popup.ApplyButtonText);
        Player.PassFirstStart();
        Assert.True(IsSignedIn && Restarts == restarts + 1 && !Player.Sees<ServicePopupComponent>());
    }
}
