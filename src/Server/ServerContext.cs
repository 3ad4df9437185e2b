using Server.Storage;
using Server.Switches;
using Settings.Game;

namespace Server;

/// <summary>The services that live as long as the server: settings, database, secrets, clock and switches.</summary>
sealed class ServerContext : IDisposable
{
    readonly TimeProvider time;

    public ServerContext(ServerOptions options, GameFiles files, string address)
    {
        Address = address;
        Log = options.Log;
        Files = files;
        time = options.Time;

        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(options.DataFolder);
        else Directory.CreateDirectory(options.DataFolder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);

        Switches = new SwitchFile(Path.Combine(options.DataFolder, "switches.json"), Log);
        Secrets = new Secrets(Path.Combine(options.DataFolder, "secrets.key"));
        Database = new Database(new DatabaseFile(Path.Combine(options.DataFolder, "accounts.db"), options));
    }

    public string Address { get; }
    public Action<string> Log { get; }
    public GameFiles Files { get; }
    public GameSettings Settings => Files.Settings;
    public SwitchFile Switches { get; }
    public Secrets Secrets { get; }
    public Database Database { get; }

    /// <summary>The one clock for everything.</summary>
    public DateTime Now => time.GetUtcNow().UtcDateTime + Switches.Current.ClockOffset;

    public void Dispose() => Database.Dispose();
}
