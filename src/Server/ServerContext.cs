using Server.Features.Competitions;
using Server.Jobs;
using Server.Players;
using Server.Storage;
using Server.Switches;
using Settings.Game;

namespace Server;

/// <summary>The services that live as long as the server: settings, database, secrets, clock and switches.</summary>
sealed class ServerContext : IDisposable
{
    readonly JobRunner jobs;
    readonly AccountRepair repair;

    public ServerContext(ServerOptions options, GameFiles files, string address)
    {
        Address = address;
        Log = options.Log;
        Files = files;
        StoreKeyPath = options.StoreKeyPath;
        LogsFolder = Path.Combine(options.DataFolder, "logs");
        MailFolder = Path.Combine(options.DataFolder, "mail");

        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(options.DataFolder);
        else Directory.CreateDirectory(options.DataFolder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);

        Switches = new SwitchFile(Path.Combine(options.DataFolder, "switches.json"), options.Time, Log);
        Switches.Refresh();
        Settings.SpeedUpCompetitions(Switches.Current.CompetitionSpeed);
        Competitions = Competition.All(Settings);
        Secrets = new Secrets(Path.Combine(options.DataFolder, "secrets.key"));

        var file = new DatabaseFile(Path.Combine(options.DataFolder, "accounts.db"), options);
        Database = new Database(file);
        jobs = new JobRunner(this, options.TimedJobs);
        repair = new AccountRepair(this, file, options.Warn);
        try
        {
            RefreshCopy();
        }
        catch
        {
            Database.Dispose();
            throw;
        }
    }

    public string Address { get; }
    public Action<string> Log { get; }
    public GameFiles Files { get; }
    public GameSettings Settings => Files.Settings;
    public IReadOnlyList<Competition> Competitions { get; }
    public SwitchFile Switches { get; }
    public Secrets Secrets { get; }
    public string StoreKeyPath { get; }
    public string LogsFolder { get; }
    public Database Database { get; }

    /// <summary>To be used under the database's lock.</summary>
    public RecentStates RecentStates { get; } = new();

    /// <summary>Where the account service puts its letters in place of sending them.</summary>
    public string MailFolder { get; }

    /// <summary>The one clock for everything.</summary>
    public DateTime Now => Switches.Now;

    /// <summary>
    /// Runs the timed jobs that are due, then <paramref name="action"/> in a unit of work (see <see cref="UnitOfWork.Commit"/>), all under the one lock.
    /// When it meets an unreadable account, that is repaired and the action begins anew.
    /// </summary>
    public T Run<T>(Func<UnitOfWork, T> action, string? callKey = null, Action<UnitOfWork, T>? onChanged = null)
    {
        lock (Database.Lock)
        {
            var now = Now;
            while (true)
            {
                try
                {
                    jobs.RunDue(now);
                    return new UnitOfWork(this, now) { CallKey = callKey }.Commit(action, onChanged);
                }
                catch (UnreadableAccountException unreadable)
                {
                    if (!repair.RepairIfUnreadable(unreadable.Account)) throw;
                }
            }
        }
    }

    public void Dispose()
    {
        lock (Database.Lock)
        {
            using (Database)
            {
                // What was damaged while the server ran must not take the place of the last good copy.
                if (Database.IsIntact()) RefreshCopy();
            }
        }
    }

    void RefreshCopy()
    {
        repair.CheckAll();
        Database.SaveCopy();
    }
}
