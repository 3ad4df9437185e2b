using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Server.Storage;

/// <summary>
/// Tells whether the database's file is still as it was copied. It stays so until the next copy, since all changes in between stand only in the log. So
/// damage is noticed after a kill, too, even if SQLite still takes the database for sound.
/// </summary>
sealed class CopySum(string database, string copy)
{
    readonly string path = $"{database}.sum", log = $"{database}-wal";

    /// <summary>To be called when the log is written back, and before the next change.</summary>
    /// <param name="isClosed">The log is gone. If the database is open without a log, changes go into the file itself, and a sum would soon be wrong.</param>
    public void Write(byte[] copied, bool isClosed)
    {
        var number = ReadLogNumber();
        if (isClosed || number.Length > 0)
            WholeFile.Write(path, [.. SHA256.HashData(copied), .. number]);
        else
            Delete();
    }

    public void Delete() => FileRetry.Run(() => File.Delete(path));

    /// <summary>Whether the file is damaged, and what can replace it. To be asked before the database is opened, since that writes the log back.</summary>
    public FileDamage Check()
    {
        if (!File.Exists(path))
            return FileDamage.Unknown;

        var noted = FileRetry.Run(() => File.ReadAllBytes(path));
        if (noted.Length < SHA256.HashSizeInBytes || HasSum(database) || !HasSum(copy))
            return FileDamage.Unknown;

        // After a clean end there is no log. Where one is missing otherwise, somebody else has written it back.
        var number = noted.AsSpan(SHA256.HashSizeInBytes);
        if (number.IsEmpty)
            return FileDamage.CopyIsNewest;
        return FollowsCopy(number) ? FileDamage.LogFollowsCopy : FileDamage.Unknown;

        bool HasSum(string file)
        {
            if (!File.Exists(file))
                return false;

            using var stream = OpenShared(file);
            return noted.AsSpan().StartsWith(SHA256.HashData(stream));
        }
    }

    /// <summary>
    /// SQLite adds 1 to the log's number when it begins the log anew: with the first change after a copy. A number that is higher by 2 belongs to the log
    /// after a later copy.
    /// </summary>
    bool FollowsCopy(ReadOnlySpan<byte> noted) =>
        ReadLogNumber() is { Length: sizeof(uint) } present
        && BinaryPrimitives.ReadUInt32BigEndian(present) - BinaryPrimitives.ReadUInt32BigEndian(noted) is 0 or 1;

    /// <summary>It stands in the log's head; empty without a log.</summary>
    byte[] ReadLogNumber()
    {
        const int place = 16;
        if (!File.Exists(log))
            return [];

        using var file = OpenShared(log);
        var head = new byte[place + sizeof(uint)];
        return file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) == head.Length ? head[place..] : [];
    }

    /// <summary>On Windows, a program that doesn't share writing can't open a file that another program may write to.</summary>
    static FileStream OpenShared(string file) => new(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
}

/// <summary>What is known of a database's file, before it is opened.</summary>
enum FileDamage
{
    /// <summary>It is as it was copied, or only a look inside can tell.</summary>
    Unknown,

    /// <summary>It is damaged. The copy has all that there was.</summary>
    CopyIsNewest,

    /// <summary>It is damaged. The copy has all that there was, together with the log.</summary>
    LogFollowsCopy,
}
