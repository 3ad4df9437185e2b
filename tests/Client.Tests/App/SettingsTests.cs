using Game;
using Game.Core;
using Game.Descriptions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Utils;
using Platform;
using Server;

namespace Client.Tests.App;

public class SettingsTests : ClientTest
{
    static string SettingsFile => Path.Combine(Folders.Persistent, "settings.json");

    [Fact]
    public void The_version_comes_from_the_build_else_from_its_number_else_from_the_program()
    {
        Assert.Equal(Device.Version, SettingsHelper.GetBuildVersion());
        Resources.BuiltIn.Put("lastversion", " 412\n");
        Assert.Equal($"{Device.Version}.412", SettingsHelper.GetBuildVersion());
        Resources.BuiltIn.Put("build_version", "1.8.3\n");
        Assert.Equal("1.8.3", SettingsHelper.GetBuildVersion());
    }

    [Fact]
    public void Keys_come_from_the_settings_file_and_are_empty_otherwise()
    {
        File.WriteAllText(SettingsFile, """{ "BugsnagKey": "abc", "FennariKey": null }""");
        Assert.Equal(("abc", "", ""), (SettingsHelper.BugsnagKey, SettingsHelper.FennariKey, SettingsHelper.IronSourceKey));
    }

    [Fact]
    public void A_damaged_settings_file_is_told_without_its_content()
    {
        Player.Expect("can't be read");
        File.WriteAllText(SettingsFile, """{ "BugsnagKey": secret }""");
        Assert.Equal(("", true), (SettingsHelper.BugsnagKey, SettingsHelper.IsFileUnreadable));
        Assert.DoesNotContain("secret", Assert.Single(Logged).Text);
    }

    [Fact]
    public void A_new_build_notes_its_version_and_drops_the_cached_settings()
    {
        Start();
        Service<ClientVersionModel>().SavedVersion = "1.7";
        var cache = Service<ResourcesPath>().ServerSettingsPath;
        Directory.CreateDirectory(Path.GetDirectoryName(cache)!);
        File.Copy(ServerOptions.ShippedSettings, cache, overwrite: true);
        Program.Restart();
        Pass(2);
        Assert.False(File.Exists(cache));
        Assert.Equal(Device.Version, Preferences.Plain.GetText("/ServerAuthorizationController/_savedVersion"));
    }

    [Fact]
    public void Battle_data_without_battles_is_refused_and_leaves_what_was_bound()
    {
        Player.Expect("battle's data is missing");
        Start();
        var (bound, cache) = (Service<GDDescriptions>(), Service<ResourcesPath>().GameDataPath);
        var bundle = Parser.SerializeBundleDescription("{}"u8.ToArray(), Service<BundleDescription>().LevelPack);
        File.WriteAllBytes(cache, bundle);
        var load = Service<BundleDescriptionLoader>().LoadBundleDescription("", Parser.ToBundleHash(Parser.GetBundleDescriptionHash(bundle)));
        Assert.True(load is { IsCompletedSuccessfully: true, Result: false });
        Assert.Same(bound, Service<GDDescriptions>());
    }

    [Fact]
    public void The_announced_maintenance_is_counted_down()
    {
        Start();
        var (server, said) = (Service<ServerMaintenanceController>(), new List<bool>());
        server.OnMaintenance.Subscribe(Program.Lifetime, said.Add);
        server.SetMaintenanceTimer(0);
        server.SetMaintenanceTimer(long.MaxValue);
        server.SetMaintenanceTimer(3700);
        Assert.Equal("01:40", server.TimerString);
        FrameLoop.Step(3701);
        Assert.Equal(("00:00", "00:00"), (server.TimerString, server.TimerString));
        Assert.Equal([true, false], said);
    }
}
