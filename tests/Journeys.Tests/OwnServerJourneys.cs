using System.Net;
using System.Net.Sockets;
using Game.Net;
using Shared.Protocol.Lobby;

namespace Journeys.Tests;

/// <summary>The game with its server inside, as players have it: with neighbours, and with a folder that something is wrong with.</summary>
public class OwnServerJourneys : Journey
{
    public OwnServerJourneys() => Player.RunsOwnServer = true;

    string DatabaseFile => Path.Combine(Player.DataFolder, "server", "accounts.db");
    string Account => $"{Player.Service<ServerAuthorizationController>().AccountId}";

    [Fact]
    public void Another_users_game_on_the_port_is_sent_nothing()
    {
        Server.SetFaults(new { Path = "*", Calls = 100_000 });
        LaunchAndLoad();
        var account = Account;
        Assert.NotEqual(Server.Address, SettingsHelper.Host);

        // Alone, and so with another port, the game finds everything again and downloads nothing.
        Player.Quit();
        Server.Stop();
        var cached = Directory.GetFiles(AsyncBundles.AsyncAssetsCaching.CacheDir);
        LaunchAndLoad();
        Assert.Equal((Server.Address, account), (SettingsHelper.Host, Account));
        Assert.Equal(cached, Directory.GetFiles(AsyncBundles.AsyncAssetsCaching.CacheDir));
    }

    [Fact]
    public void When_the_server_that_it_shares_has_ended_the_game_goes_on_with_its_own_and_nobody_else_hears_a_word()
    {
        var (address, stop) = TestServer.StartOn(Path.Combine(Player.DataFolder, "server"));
        LaunchAndLoad();
        var account = Account;
        Assert.Equal(address, SettingsHelper.Host);

        stop();
        using var other = new TcpListener(IPAddress.Loopback, new Uri(address).Port);
        other.Start();
        var heard = "";
        _ = Task.Run(() =>
        {
            using var caller = other.AcceptTcpClient();
            heard = new StreamReader(caller.GetStream()).ReadLine();
        });
        Player.Await(Player.Service<RpcController>().Rpc.Request(new TimeRequest()));
        Assert.NotEqual(address, SettingsHelper.Host);
        Assert.Equal(account, Account);
        Assert.True(heard is null or "" || heard.StartsWith("GET /proof/", StringComparison.Ordinal), heard);
    }

    [Fact]
    public void A_folder_that_takes_no_data_is_named_and_restart_tries_the_server_again()
    {
        Player.Expect("The game server can't start");
        var obstacle = Path.Combine(Directory.CreateDirectory(Player.DataFolder).FullName, "server");
        File.WriteAllText(obstacle, "");
        Player.Launch(scene: SplashScreen.SceneName);
        Player.See(ScriptLocalization.CannotWrite);
        Player.Picture("CannotWrite");
        Player.Tap(ScriptLocalization.offline_re);
        Player.See(ScriptLocalization.CannotWrite);

        File.Delete(obstacle);
        Player.Tap(ScriptLocalization.offline_re);
        Player.WaitUntilLoaded();
    }

    [Fact]
    public void A_damaged_game_goes_on_from_its_copy_and_says_so()
    {
        LaunchAndLoad();
        var account = Account;
        Player.Quit();
        File.WriteAllText(DatabaseFile, new string('x', 9000));
        Player.Launch(scene: SplashScreen.SceneName);
        Player.Until(() => Sight.Texts().Exists(text => text.StartsWith(ScriptLocalization.GameRestored.Split("{0")[0])));
        Player.Picture("Restored");
        Player.Tap(ScriptLocalization.OK);
        Player.WaitUntilLoaded();
        Assert.Equal(account, Account);
    }

    void LaunchAndLoad()
    {
        Player.Launch(scene: SplashScreen.SceneName);
        Player.WaitUntilLoaded();
    }
}
