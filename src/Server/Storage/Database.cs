using Microsoft.Data.Sqlite;

namespace Server.Storage;

/// <summary>
/// All accounts. One connection does everything and changes take turns, so game rules never meet a half-done one.
/// Statements name their values $1, $2 and so on.
/// </summary>
sealed class Database(DatabaseFile file) : IDisposable
{
    readonly Lock gate = new();
    readonly SqliteConnection connection = file.Open();
    readonly Dictionary<string, SqliteCommand> commands = [];
    SqliteTransaction? transaction;

    /// <summary>Does all of it or, when something throws, nothing.</summary>
    public T InTransaction<T>(Func<T> change)
    {
        lock (gate)
        {
            using var running = connection.BeginTransaction();
            transaction = running;
            try
            {
                var result = change();
                running.Commit();
                return result;
            }
            finally
            {
                transaction = null;
            }
        }
    }

    public void Write(string sql, params ReadOnlySpan<object?> values)
    {
        lock (gate) Prepare(sql, values).ExecuteNonQuery();
    }

    /// <summary>The first value of the first row; null without a row.</summary>
    public object? Read(string sql, params ReadOnlySpan<object?> values)
    {
        lock (gate) return Prepare(sql, values).ExecuteScalar();
    }

    public void Dispose()
    {
        lock (gate)
        {
            foreach (var command in commands.Values) command.Dispose();
            file.Close(connection);
        }
    }

    SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        if (!commands.TryGetValue(sql, out var command))
        {
            command = new SqliteCommand(sql, connection);
            for (var i = 0; i < values.Length; i++) command.Parameters.Add(new SqliteParameter { ParameterName = $"${i + 1}" });
            commands.Add(sql, command);
        }

        for (var i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i] ?? DBNull.Value;
        command.Transaction = transaction;
        return command;
    }
}
