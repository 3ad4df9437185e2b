using System.Buffers.Binary;

namespace Server.Storage;

/// <summary>
/// How many transactions the database has had, noted beside it as well. If it holds fewer when it is opened, its log was damaged or lost: SQLite takes
/// what is left of a log for all of it.
/// </summary>
sealed class TransactionCount(string database) : IDisposable
{
    const int Size = 2 * sizeof(long);

    readonly FileStream file = new(PathOf(database), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite);

    /// <summary>0 when it isn't known.</summary>
    public static long ReadNoted(string database)
    {
        var file = PathOf(database);
        return File.Exists(file) && File.ReadAllBytes(file) is { Length: Size } noted
            && BinaryPrimitives.ReadInt64LittleEndian(noted) is var count && BinaryPrimitives.ReadInt64LittleEndian(noted.AsSpan(sizeof(long))) == ~count
            ? count
            : 0;
    }

    public void Note(long count)
    {
        Span<byte> noted = stackalloc byte[Size];
        BinaryPrimitives.WriteInt64LittleEndian(noted, count);
        BinaryPrimitives.WriteInt64LittleEndian(noted[sizeof(long)..], ~count);
        RandomAccess.Write(file.SafeFileHandle, noted, fileOffset: 0);
    }

    public void Dispose() => file.Dispose();

    static string PathOf(string database) => $"{database}.count";
}
