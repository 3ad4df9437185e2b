using Microsoft.Data.Sqlite;

namespace Server.Tests;

/// <summary>Runs SQL on the server's database file directly. What it changes there does not count as damage.</summary>
static class Sql
{
    /// <summary>The first value that the statements give.</summary>
    public static object? Run(string file, string statements)
    {
        using var connection = new SqliteConnection($"Data Source={file};Pooling=False");
        connection.Open();
        File.Delete($"{file}.sum");
        using var command = new SqliteCommand(statements, connection);
        return command.ExecuteScalar();
    }
}
