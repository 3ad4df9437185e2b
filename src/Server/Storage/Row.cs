using Microsoft.Data.Sqlite;

namespace Server.Storage;

/// <summary>The current row of <see cref="Database.ReadAll"/>; columns count from 0.</summary>
readonly struct Row(SqliteDataReader reader)
{
    public string Text(int column) => reader.GetString(column);
    public long Number(int column) => reader.GetInt64(column);
    public ObjectId Id(int column) => ObjectId.Parse(Text(column));
    public DateTime Time(int column) => new(Number(column), DateTimeKind.Utc);
    public T Json<T>(int column) => StoredJson.Read<T>(Text(column));
}
