using System.Security.Cryptography;
using System.Text;

namespace Platform;

/// <summary>What the player has lost by a damaged file.</summary>
public enum FileLoss { None, LastChange, Everything }

/// <summary>
/// A file that must not get lost. It is written whole and with a sum, and the state before stays beside it as its copy. If the file is
/// damaged or missing, reading gives the copy. To keep the last change safe too, write the same twice.
/// </summary>
/// <param name="hasSum">False where the file's form leaves no room for one; then its reader must notice every damage.</param>
public sealed class SafeFile(string path, bool hasSum = true)
{
    /// <summary>The sum is the last line, which a reader of JSON passes over.</summary>
    static readonly byte[] sumMark = "\n//"u8.ToArray();

    static readonly int sumLength = sumMark.Length + 2 * SHA256.HashSizeInBytes;

    readonly string copy = $"{path}.copy";

    /// <summary>What the last reading has found.</summary>
    public FileLoss Loss { get; private set; }

    /// <summary>Null when there is no file yet, or nothing whole. A damaged one is set aside, and its copy takes its place.</summary>
    /// <param name="parse">Throws when the data is damaged.</param>
    public T? Read<T>(Func<byte[], T> parse) where T : class
    {
        Loss = FileLoss.None;
        if (!File.Exists(path) && !File.Exists(copy))
            return null;

        if (TryRead(path, parse) is { } content)
            return content;

        var copied = TryRead(copy, parse);
        Loss = copied != null ? FileLoss.LastChange : FileLoss.Everything;
        return copied;
    }

    public void Write(byte[] data) => WholeFile.Write(path, hasSum ? [.. data, .. SumOf(data)] : data, copy);

    T? TryRead<T>(string file, Func<byte[], T> parse) where T : class
    {
        try
        {
            var stored = FileRetry.Run(() => File.ReadAllBytes(file));
            var data = WithoutSum(stored);
            var content = parse(data);

            // Written once so far, or without a sum by an earlier version.
            if (file == copy || !File.Exists(copy) || hasSum && data.Length == stored.Length)
                Repair(data);
            return content;
        }
        catch (FileNotFoundException)
        {
            Log.Write(LogType.Error, $"{file} is missing.");
        }
        catch (Exception e)
        {
            Log.Write(LogType.Error, $"{file} can't be read ({e.Message}); {SetAside(file)}.");
        }

        return null;
    }

    byte[] WithoutSum(byte[] stored)
    {
        if (!hasSum || stored.Length < sumLength || !stored.AsSpan(^sumLength..).StartsWith(sumMark))
            return stored;

        var data = stored[..^sumLength];
        return stored.AsSpan(^sumLength..).SequenceEqual(SumOf(data)) ? data : throw new InvalidDataException("its sum is wrong");
    }

    static byte[] SumOf(byte[] data) => [.. sumMark, .. Encoding.ASCII.GetBytes(Convert.ToHexStringLower(SHA256.HashData(data)))];

    /// <summary>Leaves both files whole.</summary>
    void Repair(byte[] data)
    {
        try
        {
            Write(data);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(LogType.Error, $"{path} can't be written: {e.Message}");
        }
    }

    /// <summary>Moves a damaged file out of the way, so that it can still be looked at, and tells in words what became of it.</summary>
    static string SetAside(string file)
    {
        var aside = $"{file}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        try
        {
            FileRetry.Run(() => File.Move(file, aside, overwrite: true));
            return $"it was set aside as {Path.GetFileName(aside)}";
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return $"it can't be set aside either ({e.Message})";
        }
    }
}
