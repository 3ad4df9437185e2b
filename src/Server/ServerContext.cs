using Server.Features.Competitions;
using Server.Jobs;
using Server.Players;
using Server.Storage;
using Server.Switches;
using Settings.Game;
using Shared.Protocol;

namespace Server;

/// <summary>The services that live as long as the server: settings, database, secrets, clock and switches.</summary>
sealed class ServerContext : IDisposable
{
    /// <summary>Damage to the database costs at most what was played in this time.</summary>
    static readonly TimeSpan CopyPeriod = TimeSpan.FromMinutes(1);

    /// <summary>A clock that is set back by less does no harm.</summary>
    static readonly TimeSpan LargestCorrection = TimeSpan.FromMinutes(1);

    readonly JobRunner jobs;
    readonly AccountRepair repair;
    readonly DatabaseFile file;
    readonly ITimer copying;
    DateTime lastCall;
    int copiedChanges;
    bool isClosed;

    public ServerContext(ServerOptions options, GameFiles files, string address)
    {
        Address = address;
        Log = options.Log;
        Files = files;
        StoreKeyPath = options.StoreKeyPath;
        DataFolder = options.DataFolder;
        LogsFolder = Path.Combine(options.DataFolder, "logs");
        MailFolder = Path.Combine(options.DataFolder, "mail");

        Switches = new SwitchFile(Path.Combine(options.DataFolder, "switches.json"), options.Time, Log);
        Switches.Refresh();
        Settings.SpeedUpCompetitions(Switches.Current.CompetitionSpeed);
        Competitions = Competition.All(Settings);
        Secrets = Secrets.Open(options.DataFolder, Log);

        file = new DatabaseFile(Path.Combine(options.DataFolder, "accounts.db"), options);
        Database = new Database(file);
        jobs = new JobRunner(this, options.TimedJobs);
        repair = new AccountRepair(this, file, options.Warn);
        try
        {
            repair.CheckAll();
            SaveCopy();
            MendNextTimes();
        }
        catch
        {
            Database.Dispose();
            throw;
        }

        copying = options.Time.CreateTimer(_ => RenewCopy(), null, CopyPeriod, CopyPeriod);
    }

    public string Address { get; }
    public Action<string> Log { get; }
    public GameFiles Files { get; }
    public GameSettings Settings => Files.Settings;
    public IReadOnlyList<Competition> Competitions { get; }
    public SwitchFile Switches { get; }
    public Secrets Secrets { get; }
    public string StoreKeyPath { get; }
    public string DataFolder { get; }
    public string LogsFolder { get; }
    public Database Database { get; }

    /// <summary>To be used under the database's lock.</summary>
    public RecentStates RecentStates { get; } = new();

    /// <summary>What kept the last call from being saved; null when it was.</summary>
    public ServerNews? Trouble { get; set; }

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
            if (now + LargestCorrection < lastCall)
                MendNextTimes();
            lastCall = now;
            while (true)
            {
                try
                {
                    jobs.RunDue(now);
                    return new UnitOfWork(this, now) { CallKey = callKey }.Commit(action, onChanged);
                }
                catch (UnreadableAccountException unreadable)
                {
                    if (!repair.RepairIfUnreadable(unreadable.Account))
                        throw;
                }
            }
        }
    }

    public void Dispose()
    {
        copying.Dispose();
        lock (Database.Lock)
        {
            var sound = IsSound() ? Database.ReadFile() : null;
            isClosed = true;
            if (sound is null)
                Database.KeepLog();
            Database.Dispose();
            if (sound is not null)
                file.SaveLastCopy(sound);
        }
    }

    void MendNextTimes() => new UnitOfWork(this, Now).Commit(work =>
    {
        work.MendNextTimes();
        return work;
    });

    void RenewCopy()
    {
        lock (Database.Lock)
            if (!isClosed && Database.TotalChanges != copiedChanges && IsSound())
                SaveCopy();
    }

    void SaveCopy()
    {
        Database.SaveCopy();
        copiedChanges = Database.TotalChanges;
    }

    /// <summary>What was damaged meanwhile must not take the place of the last good copy. A single unreadable account is repaired from there.</summary>
    bool IsSound()
    {
        try
        {
            if (!Database.IsIntact())
                return false;

            repair.CheckAll();
            return true;
        }
        catch (Exception exception)
        {
            Log($"The database can't be checked, so its copy stays as it is: {exception.Message}");
            return false;
        }
    }
}
