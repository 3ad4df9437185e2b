using System.Buffers.Binary;

namespace Server.Storage;

/// <summary>
/// How many transactions the database has had, noted beside it as well. If it holds fewer when it is opened, its log was damaged or lost: SQLite takes
/// what is left of a log for all of it.
/// </summary>
sealed class TransactionCount(string database) : IDisposable
{
    const int Size = 2 * sizeof(long);

    readonly FileStream file =
        FileRetry.Run(() => new FileStream(PathOf(database), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite));

    /// <summary>0 when it isn't known.</summary>
    public static long ReadNoted(string database)
    {
        var file = PathOf(database);
        if (!File.Exists(file) || FileRetry.Run(() => File.ReadAllBytes(file)) is not { Length: Size } noted)
            return 0;

        var count = BinaryPrimitives.ReadInt64LittleEndian(noted);
        return BinaryPrimitives.ReadInt64LittleEndian(noted.AsSpan(sizeof(long))) == ~count ? count : 0;
    }

    /// <summary>What is noted may be less than what the database holds, but never more.</summary>
    public void Note(long count)
    {
        Span<byte> noted = stackalloc byte[Size];
        BinaryPrimitives.WriteInt64LittleEndian(noted, count);
        BinaryPrimitives.WriteInt64LittleEndian(noted[sizeof(long)..], ~count);
        try
        {
            RandomAccess.Write(file.SafeFileHandle, noted, fileOffset: 0);
        }
        catch (IOException)
        {
            // The transaction counts all the same, and the next one tries again.
        }
    }

    public void Dispose() => file.Dispose();

    static string PathOf(string database) => $"{database}.count";
}
