using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;
using Shared.Protocol;
using SQLitePCL;

namespace Server.Storage;

/// <summary>
/// The database on the disk. It is checked and brought up to date when it is opened; the server copies it every minute in which something changes,
/// and at its end. Then both are the same, and stay so, since changes stand in the log until the next copy: see <see cref="CopySum"/>. A damaged file is
/// set aside and its copy goes on. If anything is lost, the player is told: nobody is given a new account in silence.
/// </summary>
sealed class DatabaseFile(string path, ServerOptions options)
{
    const int Busy = 5, Corrupt = 11, NotADatabase = 26;

    static readonly TimeSpan RetryPeriod = TimeSpan.FromSeconds(0.2);

    readonly CopySum sum = new(path, $"{path}.copy");

    public DateTime CopyTime => File.GetLastWriteTime(CopyPath);

    string CopyPath => $"{path}.copy";

    /// <summary>What is written here takes its place only when it is whole.</summary>
    string UnfinishedPath => $"{path}.new";

    public SqliteConnection Open()
    {
        AwaitOthers(IsKept);
        var damage = sum.Check();
        if (damage == FileDamage.LogFollowsCopy)
            ReplaceByCopy();
        AwaitOthers(IsLocked);
        var isFirstStart = !File.Exists(CopyPath) && IsEmpty(path);
        var connection = isFirstStart ? Connect(path) : (damage == FileDamage.CopyIsNewest ? null : OpenLast()) ?? Recover();
        try
        {
            sum.Delete();

            // A change is with the operating system before its answer leaves: it outlives the program, however that ends. LogFlusher does the rest.
            Execute(connection, "PRAGMA journal_mode = WAL");
            Execute(connection, "PRAGMA wal_autocheckpoint = 0");
            Execute(connection, "PRAGMA synchronous = NORMAL");

            // 64 MB, so that all of it stays in memory: what becomes of the file while the game runs reaches neither the game nor the copy.
            Execute(connection, "PRAGMA cache_size = -65536");
            Upgrade(connection);

            // Changes nothing, but fails at once when the file can't be written, and not first when somebody plays.
            Execute(connection, $"PRAGMA user_version = {Schema.Steps.Length}");
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>To be called while the database is open: the log is there only then.</summary>
    public LogFlusher OpenLog() => new(path);

    public TransactionCount OpenCount(SqliteConnection connection)
    {
        var count = new TransactionCount(path);
        count.Note(CountOf(connection));
        return count;
    }

    /// <summary>A copy that can't be written, on a full disk for one, is no reason not to play.</summary>
    public void SaveCopy(SqliteConnection connection)
    {
        try
        {
            // Another program that reads the database keeps a part of the log from being written back. The next copy will have it.
            if (Execute(connection, "PRAGMA wal_checkpoint(FULL)") is not 0L)
                return;

            // The sum comes first: so it is always that of one of the two files.
            var data = ReadAll(connection);
            sum.Write(data, isClosed: false);
            WholeFile.Write(CopyPath, data);
        }
        catch (Exception exception) when (exception is SqliteException or IOException or UnauthorizedAccessException)
        {
            options.Log($"The database can't be copied: {exception.Message}");
        }
    }

    /// <summary>To be called when the database was sound and is closed.</summary>
    /// <param name="data">What SQLite knew of the file. On the disk it may be damaged, and must not take the place of the last good copy.</param>
    public void SaveLastCopy(byte[] data)
    {
        try
        {
            // Another program that has it open keeps its log.
            if (File.Exists($"{path}-wal"))
                return;

            WholeFile.Write(CopyPath, data);
            sum.Write(data, isClosed: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            options.Log($"The database can't be copied: {exception.Message}");
        }
    }

    /// <summary>
    /// The file's structure, and the form of its texts but for those of accounts, which are repaired one by one. SQLite's quick check won't do: it passes
    /// an index in which a device is no longer found.
    /// </summary>
    public bool IsIntact(SqliteConnection connection)
    {
        try
        {
            if (Execute(connection, "PRAGMA integrity_check") is not "ok" || HasBrokenText(connection))
                return false;

            // A first start may have ended before it made the tables; but where there is a copy, there were tables.
            return VersionOf(connection) > 0 || !File.Exists(CopyPath);
        }
        catch (SqliteException exception) when (exception.SqliteErrorCode is Corrupt or NotADatabase)
        {
            return false;
        }
    }

    /// <summary>The state of each account in the copy, as far as that can be read.</summary>
    public Dictionary<ObjectId, string> ReadCopiedStates()
    {
        var states = new Dictionary<ObjectId, string>();
        if (IsEmpty(CopyPath))
            return states;

        try
        {
            using var copy = Connect(CopyPath);
            using var command = new SqliteCommand("SELECT id, state FROM accounts WHERE id IS NOT NULL AND state IS NOT NULL", copy);
            using var reader = command.ExecuteReader();
            while (reader.Read())
                if (ObjectId.TryParse(reader.GetString(0), out var account))
                    states[account] = reader.GetString(1);
        }
        catch (SqliteException exception)
        {
            options.Log($"{CopyPath} can't be read: {exception.Message}");
        }

        return states;
    }

    /// <summary>The database as the last server has left it; null when it is damaged, or older than its copy.</summary>
    SqliteConnection? OpenLast()
    {
        if (OpenIfIntact() is not { } connection)
            return null;

        var count = CountOf(connection);
        if (count >= TransactionCount.ReadNoted(path))
            return connection;

        options.Log($"{path} has lost its latest changes with its log.");
        if (count < CountInCopy())
        {
            connection.Dispose();
            return null;
        }

        options.Warn(new(ServerNews.GameRestored, CopyTime));
        return connection;
    }

    /// <summary>After a kill. With the log, nothing is lost.</summary>
    void ReplaceByCopy()
    {
        options.Log($"{path} is damaged, and its copy takes its place.");
        File.Copy(CopyPath, UnfinishedPath, overwrite: true);
        if (File.Exists(path))
            File.Copy(path, AsidePath());
        FileRetry.Run(() => File.Move(UnfinishedPath, path, overwrite: true));
    }

    /// <summary>A backup or a virus scanner may hold the file, for minutes if it is slow. Any other fault of the file is found later.</summary>
    void AwaitOthers(Func<bool> isHeld)
    {
        if (IsEmpty(path) || !isHeld())
            return;

        options.Delayed(new(ServerNews.Busy));
        do
        {
            options.Ending.WaitHandle.WaitOne(RetryPeriod);
            options.Ending.ThrowIfCancellationRequested();
        }
        while (!IsEmpty(path) && isHeld());
    }

    /// <summary>On Windows, a program that opens a file can keep all others from writing or even reading it.</summary>
    bool IsKept()
    {
        try
        {
            using var file = new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
            return false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return FolderLock.IsSharingViolation(exception);
        }
    }

    bool IsLocked()
    {
        try
        {
            using var connection = Connect(path);
            connection.DefaultTimeout = 1;
            Execute(connection, "BEGIN IMMEDIATE");
            Execute(connection, "ROLLBACK");
            return false;
        }
        catch (SqliteException exception)
        {
            return exception.SqliteErrorCode == Busy;
        }
    }

    /// <summary>An empty file is a sound database to SQLite; here it is one that has lost everything.</summary>
    SqliteConnection? OpenIfIntact()
    {
        if (IsEmpty(path))
            return null;

        var connection = Connect(path);
        var isIntact = false;
        try
        {
            isIntact = IsIntact(connection);
            return isIntact ? connection : null;
        }
        finally
        {
            // Also when it can't be told. Windows moves no file that is still open.
            if (!isIntact)
                connection.Dispose();
        }
    }

    SqliteConnection Recover()
    {
        var aside = AsidePath();
        options.Log($"{path} can't be used; what there is of it is kept as {aside}.");
        Move(path, aside);

        if (File.Exists(CopyPath))
        {
            File.Copy(CopyPath, UnfinishedPath, overwrite: true);
            FileRetry.Run(() => File.Move(UnfinishedPath, path));
            if (OpenIfIntact() is { } restored)
            {
                options.Warn(new(ServerNews.GameRestored, CopyTime));
                return restored;
            }

            Move(path, $"{aside}.copy");
        }

        options.Warn(new(ServerNews.GameLost));
        return Connect(path);
    }

    void Upgrade(SqliteConnection connection)
    {
        var version = VersionOf(connection);
        if (version > Schema.Steps.Length)
            throw new ServerException(ServerNews.NewerVersion, $"{path} was written by a newer version of the game.");

        connection.CreateFunction<string?, string?>("hash_device", Secrets.HashDevice);
        for (; version < Schema.Steps.Length; version++)
        {
            var sql = Schema.Steps[version];
            using var transaction = sql == Schema.Vacuum ? null : connection.BeginTransaction();
            using var step = new SqliteCommand($"{sql} PRAGMA user_version = {version + 1};", connection, transaction);
            step.ExecuteNonQuery();
            transaction?.Commit();
        }
    }

    /// <summary>
    /// In every table a column with the name "content" holds JSON, and some others hold ids. One broken text could keep the server from starting.
    /// </summary>
    static bool HasBrokenText(SqliteConnection connection)
    {
        const string writeSelect = """
            SELECT group_concat(format('SELECT 1 FROM %s WHERE %s', tables.name,
                iif(columns.name = 'content', 'NOT json_valid(content)', columns.name || ' GLOB ''*[^0-9a-f]*''')), ' UNION ALL ')
            FROM sqlite_schema AS tables JOIN pragma_table_info(tables.name) AS columns
            WHERE tables.type = 'table' AND columns.name IN ('content', 'account', 'character', 'clan', 'tournament')
            """;
        return Execute(connection, writeSelect) is string select && Execute(connection, select) is not null;
    }

    long CountInCopy()
    {
        if (IsEmpty(CopyPath))
            return 0;

        using var copy = Connect(CopyPath);
        return CountOf(copy);
    }

    /// <summary>0 for a database that doesn't count its transactions yet, or can't be read.</summary>
    static long CountOf(SqliteConnection connection)
    {
        try
        {
            return Execute(connection, "SELECT count FROM transactions") is long count ? count : 0;
        }
        catch (SqliteException)
        {
            return 0;
        }
    }

    /// <summary>The exact bytes of the file, after its log is written back. Reading the file itself would end SQLite's locks on it.</summary>
    public static byte[] ReadAll(SqliteConnection connection)
    {
        var content = raw.sqlite3_serialize(connection.Handle, "main", out var size, 0);
        if (content == 0)
            throw new IOException("It could not be read as a whole.");

        try
        {
            var data = new byte[size];
            Marshal.Copy(content, data, 0, data.Length);
            return data;
        }
        finally
        {
            raw.sqlite3_free(content);
        }
    }

    string AsidePath() => $"{path}.damaged-{DateTime.Now:yyyyMMdd-HHmmss-fff}";

    static bool IsEmpty(string file) => new FileInfo(file) is not { Exists: true, Length: > 0 };

    static long VersionOf(SqliteConnection connection) => (long)Execute(connection, "PRAGMA user_version")!;

    /// <summary>Moves a database with the files that SQLite keeps beside it.</summary>
    static void Move(string from, string to)
    {
        foreach (var ending in new[] { "", "-wal", "-shm" }.Where(ending => File.Exists(from + ending)))
            FileRetry.Run(() => File.Move(from + ending, to + ending));
    }

    static SqliteConnection Connect(string file)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        connection.Open();
        return connection;
    }

    static object? Execute(SqliteConnection connection, string sql)
    {
        using var command = new SqliteCommand(sql, connection);
        return command.ExecuteScalar();
    }
}
