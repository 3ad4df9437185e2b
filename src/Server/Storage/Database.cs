using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Server.Storage;

/// <summary>
/// One connection does everything and transactions take turns, so game rules never meet a half-done one. Statements name their values $1, $2 and so on.
/// Ids are stored as text, times as ticks and enumerations as numbers; <see cref="Row"/> reads them back.
/// </summary>
sealed class Database : IDisposable
{
    readonly DatabaseFile file;
    readonly SqliteConnection connection;
    readonly LogFlusher log;
    readonly TransactionCount count;
    readonly Dictionary<string, SqliteCommand> commands = [];
    SqliteTransaction? transaction;

    public Database(DatabaseFile file)
    {
        this.file = file;
        connection = file.Open();
        log = file.OpenLog();
        count = file.OpenCount(connection);
    }

    /// <summary>Every member takes it; hold it to keep others out between two transactions.</summary>
    public Lock Lock { get; } = new();

    /// <summary>Grows with every row that is inserted, updated or deleted.</summary>
    public int TotalChanges => raw.sqlite3_total_changes(connection.Handle);

    /// <summary>Does all of it or, when something throws, nothing.</summary>
    public T InTransaction<T>(Func<T> change)
    {
        lock (Lock)
        {
            using var running = connection.BeginTransaction();
            transaction = running;
            try
            {
                var changesBefore = TotalChanges;
                var result = change();
                var number = TotalChanges != changesBefore ? Read("UPDATE transactions SET count = count + 1 RETURNING count") : null;
                running.Commit();
                if (number is long changed)
                {
                    count.Note(changed);
                    log.Flush();
                }

                return result;
            }
            finally
            {
                transaction = null;
            }
        }
    }

    /// <summary>Returns the number of rows that it changed.</summary>
    public int Write(string sql, params ReadOnlySpan<object?> values)
    {
        lock (Lock)
            return Prepare(sql, values).ExecuteNonQuery();
    }

    /// <summary>The first value of the first row, as a long, double, string or byte array; null without a row, and for NULL.</summary>
    public object? Read(string sql, params ReadOnlySpan<object?> values)
    {
        lock (Lock)
            return Prepare(sql, values).ExecuteScalar() is not DBNull and var value ? value : null;
    }

    /// <summary>All rows. <paramref name="map"/> only copies values: it must not run the same statement again.</summary>
    public List<T> ReadAll<T>(string sql, Func<Row, T> map, params ReadOnlySpan<object?> values)
    {
        lock (Lock)
        {
            using var reader = Prepare(sql, values).ExecuteReader();
            var rows = new List<T>();
            while (reader.Read())
                rows.Add(map(new Row(reader)));
            return rows;
        }
    }

    public bool IsIntact()
    {
        lock (Lock)
            return file.IsIntact(connection);
    }

    public void SaveCopy()
    {
        lock (Lock)
            file.SaveCopy(connection);
    }

    /// <summary>All of the database's file as SQLite knows it, even if it was damaged on the disk.</summary>
    public byte[] ReadFile()
    {
        lock (Lock)
            return DatabaseFile.ReadAll(connection);
    }

    /// <summary>To be called before the end, when the file is damaged: its copy has all that there was only together with the log.</summary>
    public void KeepLog()
    {
        lock (Lock)
            raw.sqlite3_db_config(connection.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);
    }

    public void Dispose()
    {
        lock (Lock)
        {
            foreach (var command in commands.Values)
                command.Dispose();
            log.Dispose();
            count.Dispose();
            connection.Dispose();
        }
    }

    SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        if (!commands.TryGetValue(sql, out var command))
        {
            command = new SqliteCommand(sql, connection);
            for (var i = 0; i < values.Length; i++)
                command.Parameters.Add(new SqliteParameter { ParameterName = $"${i + 1}" });
            commands.Add(sql, command);
        }

        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = ToColumn(values[i]);
        command.Transaction = transaction;
        return command;
    }

    static object ToColumn(object? value) => value switch
    {
        null => DBNull.Value,
        ObjectId id => id.ToString(),
        DateTime time => time.Ticks,
        Enum member => Convert.ToInt64(member),
        _ => value,
    };
}
