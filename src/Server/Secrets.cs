using System.Security.Cryptography;
using System.Text;

namespace Server;

/// <summary>Account secrets come from a key that only the owner can read, so the same account always gets the same one and none is stored.</summary>
sealed class Secrets
{
    const int Bytes = 32;

    readonly byte[] key;

    public Secrets(string path)
    {
        if (!File.Exists(path)) CreateKey(path);

        key = File.ReadAllBytes(path);
        if (key.Length != Bytes) throw new ServerException($"{path} is damaged. Put back a copy of it, or delete it: then every device signs in anew.");
    }

    /// <summary>256 random bits as text.</summary>
    public static string NewToken() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(Bytes));

    /// <summary>What is stored in place of a token.</summary>
    public static byte[] Hash(string token) => SHA256.HashData(Encoding.UTF8.GetBytes(token));

    /// <summary>What is stored in place of a device's id. It does not use the key, whose loss must not cost the accounts.</summary>
    public static string? HashDevice(string? device) => device is null ? null : Convert.ToHexStringLower(Hash($"device:{device}"));

    public string Of(ObjectId account) => Convert.ToHexStringLower(HMACSHA256.HashData(key, account.ToByteArray()));

    public bool Verify(ObjectId account, string? secret) => CryptographicOperations.FixedTimeEquals(Hash(Of(account)), Hash(secret ?? ""));

    /// <summary>The file is there whole or not at all, whenever the program is stopped.</summary>
    static void CreateKey(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var file = new FileStream($"{path}.new", options))
        {
            file.Write(RandomNumberGenerator.GetBytes(Bytes));
            file.Flush(flushToDisk: true);
        }

        File.Move($"{path}.new", path);
    }
}
