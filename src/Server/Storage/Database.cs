using Microsoft.Data.Sqlite;

namespace Server.Storage;

/// <summary>
/// All accounts in one file. One connection does everything and calls act one after the other, so game rules never meet a half-done change.
/// A sound database leaves a copy of itself at each start and end; a damaged one is set aside and the copy goes on.
/// </summary>
sealed class Database : IDisposable
{
    /// <summary>What brings a database from each version to the next. Only ever add to it.</summary>
    static readonly string[] Versions =
    [
        """
        CREATE TABLE accounts (id TEXT PRIMARY KEY, number INTEGER UNIQUE, device TEXT UNIQUE, state TEXT NOT NULL, call TEXT, answer TEXT);
        CREATE TABLE tokens (hash BLOB PRIMARY KEY, account TEXT NOT NULL, expires INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE guests (id INTEGER PRIMARY KEY AUTOINCREMENT, token BLOB NOT NULL UNIQUE, device TEXT);
        """,
    ];

    readonly string path;
    readonly Dictionary<string, SqliteCommand> commands = [];
    SqliteConnection connection;
    SqliteTransaction? transaction;

    public Database(string path, Action<string> log)
    {
        this.path = path;
        try
        {
            connection = Open();
        }
        catch (SqliteException exception) when (exception.SqliteErrorCode is 11 or 26)
        {
            Notice = SetAside();
            log($"{Notice} ({exception.Message})");
            connection = Open();
        }

        SaveCopy();
        Upgrade();
    }

    public string? Notice { get; }

    /// <summary>Held by whoever reads or writes.</summary>
    public Lock Gate { get; } = new();

    string CopyPath => $"{path}.copy";

    int Version => Convert.ToInt32(Ask(connection, "PRAGMA user_version"));

    public void Dispose()
    {
        lock (Gate)
        {
            foreach (var command in commands.Values) command.Dispose();
            SaveCopy();
            connection.Dispose();
        }
    }

    /// <summary>Does all of it or, when something throws, nothing.</summary>
    public T Change<T>(Func<T> change)
    {
        lock (Gate)
        {
            using (transaction = connection.BeginTransaction())
                try
                {
                    var result = change();
                    transaction.Commit();
                    return result;
                }
                finally
                {
                    transaction = null;
                }
        }
    }

    public int Write(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteNonQuery();

    /// <summary>The first row, or null.</summary>
    public object?[]? Read(string sql, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        if (!reader.Read()) return null;

        var row = new object?[reader.FieldCount];
        for (var i = 0; i < row.Length; i++) row[i] = reader.IsDBNull(i) ? null : reader.GetValue(i);
        return row;
    }

    SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        if (!commands.TryGetValue(sql, out var command))
        {
            command = connection.CreateCommand();
            command.CommandText = sql;
            for (var i = 0; i < values.Length; i++) command.Parameters.Add(new SqliteParameter { ParameterName = $"${i + 1}" });
            commands.Add(sql, command);
        }

        for (var i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i] ?? DBNull.Value;
        command.Transaction = transaction;
        return command;
    }

    SqliteConnection Open()
    {
        var opened = Connect(path);
        try
        {
            opened.Open();
            Execute(opened, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;");
            if (Ask(opened, "PRAGMA quick_check") is not "ok") throw new SqliteException("The database is damaged.", 11);
            return opened;
        }
        catch
        {
            opened.Dispose();
            throw;
        }
    }

    string SetAside()
    {
        var aside = $"{path}.damaged-{DateTime.Now:yyyyMMdd-HHmmss}";
        File.Move(path, aside);
        foreach (var part in new[] { "-wal", "-shm" })
            if (File.Exists(path + part))
                File.Move(path + part, aside + part);

        if (!File.Exists(CopyPath)) return $"Your saved game is damaged and there is no copy of it. It was kept as {aside}; a new game begins.";

        var date = File.GetLastWriteTime(CopyPath);
        File.Copy(CopyPath, path);
        return $"Your saved game was damaged. It goes on from the copy of {date:g}; the damaged one was kept as {aside}.";
    }

    void SaveCopy()
    {
        if (Version == 0) return;

        using (var copy = Connect($"{path}.new"))
            connection.BackupDatabase(copy);
        File.Move($"{path}.new", CopyPath, overwrite: true);
    }

    void Upgrade()
    {
        var version = Version;
        if (version > Versions.Length) throw new ServerException($"{path} was written by a newer version of the game. Please update the game.");

        for (; version < Versions.Length; version++) Execute(connection, $"BEGIN; {Versions[version]} PRAGMA user_version = {version + 1}; COMMIT;");
    }

    static SqliteConnection Connect(string file) => new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());

    static void Execute(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    static object? Ask(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }
}
