using Microsoft.Data.Sqlite;

namespace Server.Storage;

/// <summary>
/// The database on the disk. It is checked and brought up to date when it is opened, and leaves a copy of itself then and when it is closed.
/// A damaged one is set aside and the copy goes on, and the player is told: nobody is given a new account in silence.
/// </summary>
sealed class DatabaseFile(string path, ServerOptions options)
{
    const int Corrupt = 11, NotADatabase = 26;

    string CopyPath => $"{path}.copy";

    public SqliteConnection Open()
    {
        var isFirstStart = !File.Exists(CopyPath) && IsEmpty(path);
        var connection = isFirstStart ? Connect(path) : OpenIfIntact() ?? Recover();
        try
        {
            // A change is with the operating system before its answer leaves: it outlives the program, however that ends.
            Execute(connection, "PRAGMA journal_mode = WAL");
            Execute(connection, "PRAGMA synchronous = NORMAL");
            Upgrade(connection);
            SaveCopy(connection);
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    public void Close(SqliteConnection connection)
    {
        using (connection)
        {
            // What was damaged while the server ran must not take the place of the last good copy.
            if (IsIntact(connection)) SaveCopy(connection);
        }
    }

    /// <summary>An empty file is a sound database to SQLite; here it is one that has lost everything.</summary>
    SqliteConnection? OpenIfIntact()
    {
        if (IsEmpty(path)) return null;

        var connection = Connect(path);
        if (IsIntact(connection)) return connection;

        connection.Dispose();
        return null;
    }

    SqliteConnection Recover()
    {
        var aside = $"{path}.damaged-{DateTime.Now:yyyyMMdd-HHmmss-fff}";
        var what = File.Exists(path) ? "Your saved game was damaged and has been set aside." : "Your saved game was missing.";
        options.Log($"{path} can't be used; what there is of it is kept as {aside}.");
        Move(path, aside);

        if (File.Exists(CopyPath))
        {
            File.Copy(CopyPath, path);
            if (OpenIfIntact() is { } restored)
            {
                options.Warn($"{what} The game goes on from the copy of {File.GetLastWriteTime(CopyPath):g}.");
                return restored;
            }

            Move(path, $"{aside}.copy");
        }

        options.Warn($"{what} There is no sound copy of it, so a new game begins.");
        return Connect(path);
    }

    void Upgrade(SqliteConnection connection)
    {
        var version = VersionOf(connection);
        if (version > Schema.Steps.Length) throw new ServerException($"{path} was written by a newer version of the game. Please update the game.");

        for (; version < Schema.Steps.Length; version++)
        {
            using var transaction = connection.BeginTransaction();
            using var step = new SqliteCommand($"{Schema.Steps[version]} PRAGMA user_version = {version + 1};", connection, transaction);
            step.ExecuteNonQuery();
            transaction.Commit();
        }
    }

    /// <summary>A copy that can't be written, on a full disk for one, is no reason not to play.</summary>
    void SaveCopy(SqliteConnection connection)
    {
        var unfinished = $"{path}.new";
        try
        {
            File.Delete(unfinished);
            using (var copy = Connect(unfinished)) connection.BackupDatabase(copy);
            File.Move(unfinished, CopyPath, overwrite: true);
        }
        catch (Exception exception) when (exception is SqliteException or IOException or UnauthorizedAccessException)
        {
            options.Warn($"No copy of your saved game could be made: {exception.Message}");
        }
    }

    /// <summary>
    /// SQLite checks its own structure, not the texts in it; so those are read too, unless a newer version has laid them out. Its quick check
    /// won't do: that passes an index in which a device is no longer found.
    /// </summary>
    bool IsIntact(SqliteConnection connection)
    {
        try
        {
            if (Execute(connection, "PRAGMA integrity_check") is not "ok") return false;

            // A first start may have ended before it made the tables; but where there is a copy, there were tables.
            var version = VersionOf(connection);
            if (version == 0) return !File.Exists(CopyPath);

            return version > Schema.Steps.Length || Execute(connection, "SELECT 1 FROM accounts WHERE NOT json_valid(state)") is null;
        }
        catch (SqliteException exception) when (exception.SqliteErrorCode is Corrupt or NotADatabase)
        {
            return false;
        }
    }

    static bool IsEmpty(string file) => new FileInfo(file) is not { Exists: true, Length: > 0 };

    static long VersionOf(SqliteConnection connection) => (long)Execute(connection, "PRAGMA user_version")!;

    /// <summary>With the files that SQLite keeps beside it.</summary>
    static void Move(string from, string to)
    {
        foreach (var ending in new[] { "", "-wal", "-shm" }.Where(ending => File.Exists(from + ending))) File.Move(from + ending, to + ending);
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
