using System.Numerics;
using Game.Sessions;
using Game.UI;
using Game.UI.Views;
using Game.Worlds;
using Newtonsoft.Json.Linq;
using Platform;

namespace Journeys.Tests;

public class ConsoleJourneys : Journey
{
    [Fact]
    public void Nine_taps_open_the_console_where_the_log_is_filtered_and_searched()
    {
        Player.Start();
        Player.Expect("the well is dry");
        Log.Write(LogType.Log, "<b>Wren</b> found a <color=red>lantern</color>");
        Log.Write(LogType.Warning, "The lantern flickers");
        Log.Write(LogType.Error, "No water for the lantern: the well is dry");
        Log.Write(LogType.Assert, "A lantern asserts that the well is dry");
        OpenConsole();
        Assert.False(Player.Sees(ScriptLocalization.Console_Cheats));
        Player.Tap(ScriptLocalization.Console_Open, near: ScriptLocalization.Console_Log);
        var console = Player.See<ConsoleWindow>();
        Player.Picture("Log");

        Player.Tap("Search");
        Player.Type("LANT*rn");
        Player.Press(Key.Enter);
        Assert.Equal(["No water for the lantern: the well is dry", "The lantern flickers", "Wren found a lantern"],
            console.Logs.Take(3).Select(message => message.Text));
        Player.Tap("ShowWarning");
        Player.SeeNo("The lantern flickers");
        Player.Tap("No water for the lantern: the well is dry");
        Assert.Contains(nameof(ConsoleJourneys), console.BigMessage);
        Player.Picture("Detail");
        Player.Back();

        Player.Tap("glyph/close");
        Player.Tap(ScriptLocalization.Console_Services);
        Assert.Contains(console.Logs, message => message.Text.Contains("MainMenuLoaded"));
        Player.Picture("Services");
        Player.Tap(ScriptLocalization.Console_Title);
        Player.Tap(ScriptLocalization.Console_Open, near: ScriptLocalization.Console_Times);
        Player.See<TimeReportWindow>();
        Player.Picture("Times");
    }

    [Fact]
    public void A_release_on_the_edge_of_a_zone_begins_the_sequence_anew()
    {
        Player.Start();
        var activator = Player.Service<ConsoleActivator>();
        var points = activator.UnlockZone.Select(Middle).ToList();
        points[..^1].ForEach(activator.ProcessUnlockingProgress);
        activator.ProcessUnlockingProgress(points[^1] - new Vector2(ConsoleActivator.ZoneSize / 2, 0));
        activator.ProcessUnlockingProgress(points[^1]);
        Assert.False(activator.IsActive);

        points.ForEach(activator.ProcessUnlockingProgress);
        Assert.True(activator.IsActive);
    }

    [Fact]
    public void With_the_debug_tools_cheats_are_switched_on_and_granted()
    {
        Player.ClientSettings["DebugTools"] = "true";
        Server.Switch("DevelopmentMode", true);
        Player.Start();
        OpenConsole();
        Player.Tap("Switch", near: ScriptLocalization.SettingsWindow_FrameRate);
        Player.Tap("Switch", near: ScriptLocalization.Console_MenuCheats);
        Player.See<FpsComponent>();
        Player.Picture("Switches");
        Player.Tap("Switch", near: ScriptLocalization.SettingsWindow_FrameRate);
        Player.SeeNo<FpsComponent>();
        Player.Back();

        Player.GoTo(MenuPageType.Hero);
        var gold = Player.OnServer.Inventory.Gold;
        Player.Tap("currency/gold-bag");
        Player.Until(() => Player.Service<UserModel>().Gold.Current > gold);
        Player.Press(Key.F2);
        Assert.Single(Directory.GetFiles(Player.DataFolder, "_Screenshot_*.png"));
    }

    [Fact]
    public void Battle_cheats_show_over_the_battle()
    {
        Player.Start();
        var cheats = Player.Service<CheatSettingModel>();
        cheats.BattleCheatsEnabled = true;
        cheats.BattleDamageStatisticsEnabled = true;
        Player.StartMission(1, 1);
        Player.See<LevelUpWindow>();
        Player.FightUntil(() => Player.CanTap("Camera"));
        Player.Tap("Camera");
        Player.Picture("Battle");
        Player.Tap("Camera");
        Player.Tap("Kill all");
        Player.Until(() => Player.See<SessionRewardsDisplay>().Gold > 0);
    }

    [Fact]
    public void A_saved_battle_is_played_again_and_earns_nothing()
    {
        Player.ClientSettings["DebugTools"] = "true";
        Player.Start(Account.Ready.Strong());
        Player.Service<CheatSettingModel>().BattleCheatsEnabled = true;
        Player.StartMission(1, 1);
        Player.FightUntil(() => Player.Session.AccumulativeSummary.BattlesCompleted == 1);
        SavedBattles.Save(Player.Service<IWorldControl>().Snapshot()!);
        Player.ReturnToLobby();
        var gold = Player.OnServer.Inventory.Gold;

        OpenConsole();
        Assert.DoesNotContain(Player.ReportsDuring(() =>
        {
            Player.Tap(ScriptLocalization.Console_Open, near: ScriptLocalization.Console_Replay);
            Player.Until(() => Player.Session.HasWorld);
        }), report => $"{report}".Contains("StartRun"));
        Player.Picture("Replay", after: 4);
        Player.Pass(20);
        Player.Picture("ReplayEnd");
        Player.Back();
        Player.Until(() => Player.IsInLobby);
        Assert.True(Player.Session.IsNewGame);
        Assert.Equal(gold, Player.OnServer.Inventory.Gold);
    }

    [Fact]
    public void The_newest_messages_of_all_threads_are_kept_and_uploaded()
    {
        Player.ClientSettings["LogUploadToken"] = "a-token";
        Server.Switch("UploadToken", "a-token");
        Player.Start();
        var logger = Player.Service<LoggerController>();
        var worker = new Thread(() => Log.Write(LogType.Warning, "from afar"));
        worker.Start();
        worker.Join();
        for (var i = 0; i <= LoggerController.MaxMessages; i++)
            Log.Write(LogType.Log, $"line {i}");
        Assert.Equal("line 1", logger.Messages.First().Text);
        Player.Frames();
        Assert.Contains(logger.Messages, message => message.Text == "from afar");

        logger.SendToDropBox();
        var folder = Path.Combine(Server.DataFolder, "logs");
        var uploaded = "";
        Player.Until(() =>
        {
            // The server may still be writing it.
            uploaded = Directory.Exists(folder) ? string.Concat(Directory.GetFiles(folder).Select(File.ReadAllText)) : "";
            return uploaded.Contains("from afar");
        });
        Assert.Matches(@"\d\d:\d\d:\d\d\.\d{7} \| Warning \| from afar", uploaded);
        Assert.DoesNotContain("a-token", uploaded);
        Assert.Equal("/LOG_.._my__pc_ü.txt", JObject.Parse(DropBoxLogsPublisher.Arguments("LOG_../my\"\npc\\ü.txt")).Value<string>("path"));
    }

    [Fact]
    public void Four_touches_on_the_loading_screen_lift_the_filter_of_the_log()
    {
        Player.IsDebugBuild = false;
        Server.SetFaults(new { Path = "*/character/profile", Status = 500 });
        Player.Launch();
        Player.See<DebugModeSwitcher>();
        foreach (var (x, y) in ((float, float)[])[(0.1f, 0.1f), (0.1f, 0.9f), (0.9f, 0.1f), (0.9f, 0.9f), (0.1f, 0.9f)])
            Player.Click(ScriptedPlayer.Pixel(x, y));
        Player.Expect("500");
        Assert.Contains(Player.Logged, line => line.Text == DebugModeSwitcher.FilterIsOffKey);
    }

    static Vector2 Middle(UnlockZoneType zone) => UnlockZone.Zones[zone] * new Vector2(Screen.Width, Screen.Height);

    void OpenConsole()
    {
        foreach (var zone in Player.Service<ConsoleActivator>().UnlockZone)
            Player.Click(Middle(zone));
        Player.See<ConsoleSettingsWindow>();
    }
}
