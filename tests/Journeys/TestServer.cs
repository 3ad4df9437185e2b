using Newtonsoft.Json.Linq;
using Server;
using Server.Players;
using Server.Tests;
using Settings.Game;
using Shared.Types;

namespace Journeys;

/// <summary>The real server on a folder and a port of its own, with its switches at hand.</summary>
public sealed class TestServer : IDisposable
{
    readonly ServerFolder folder;
    readonly SteppedClock clock;
    readonly int port = ServerFolder.SparePort();
    readonly JObject switches = [];
    GameServer? running;
    TimeSpan ahead;

    internal TestServer(SteppedClock clock)
    {
        this.clock = clock;
        folder = new ServerFolder { Time = clock };
    }

    /// <summary>The shipped settings; what is changed in them holds from the server's next start.</summary>
    public GameSettings Settings => folder.Settings;

    public string Address => $"http://127.0.0.1:{port}";
    public string DataFolder => folder.Data;
    public string StoreKeyFile => folder.StoreKeyFile;
    public DateTime Now => clock.Now + ahead;

    /// <summary>The lines of the server's log.</summary>
    public IEnumerable<string> Logged => folder.Logged;

    /// <summary>The names of the texts with which the server has warned the player.</summary>
    public IEnumerable<string> Warnings => folder.Warnings;

    /// <summary>Does nothing while it runs.</summary>
    public void Start() => running ??= Task.Run(() => folder.Start(port)).Result;

    public void Stop()
    {
        if (running is { } server)
            Task.Run(() => server.DisposeAsync().AsTask()).Wait();
        running = null;
    }

    /// <summary>Starts one on the folder of a game that runs its own, as if it had been started alone before.</summary>
    public static (string Address, Action Stop) StartOn(string folder)
    {
        var server = Task.Run(() => GameServer.Start(new ServerOptions { DataFolder = folder, Port = 0 })).Result;
        return (server.Address, () => Task.Run(() => server.DisposeAsync().AsTask()).Wait());
    }

    /// <summary>Moves the server's clock on; a client learns of it with its next answer. Faults that were set are cleared.</summary>
    public void MoveClock(TimeSpan by)
    {
        ahead += by;
        switches.Remove("Faults");
        Switch("ClockOffset", ahead);
    }

    /// <summary>
    /// Replaces the faults by these, written as the server's guide lists them: <c>new { Path = "*/battle/complete", Status = 504, Calls = 3 }</c>.
    /// Without any, all is well again.
    /// </summary>
    public void SetFaults(params object[] faults) => Switch("Faults", faults);

    /// <summary>Sets one key of the server's switches and keeps the others; faults begin their count anew.</summary>
    public void Switch(string key, object value)
    {
        switches[key] = JToken.FromObject(value);
        folder.Switch(switches.ToString());
    }

    /// <summary>Changes a device's account, which is made first if need be, and gives its character's id.</summary>
    public ObjectId Prepare(string deviceId, Account account) => Edit(deviceId, account.ApplyTo);

    /// <summary>What the server holds of a device's account now.</summary>
    public CharacterDto Character(string deviceId)
    {
        CharacterDto character = null!;
        Edit(deviceId, player =>
        {
            player.RegenerateEnergy();
            character = player.Character;
        });
        return character;
    }

    public void Dispose()
    {
        Stop();
        folder.Dispose();
    }

    ObjectId Edit(string deviceId, Action<Player> edit) =>
        (running ?? throw new JourneyException("The server does not run.")).EditPlayer(deviceId, edit);
}
