using System.Security.Cryptography;

namespace Server;

/// <summary>Account secrets come from a key that only the owner can read, so the same account always gets the same one and none is stored.</summary>
sealed class Secrets
{
    readonly byte[] key;

    public Secrets(string path)
    {
        if (!File.Exists(path))
        {
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using var file = new FileStream(path, options);
            file.Write(RandomNumberGenerator.GetBytes(32));
        }

        key = File.ReadAllBytes(path);
        if (key.Length != 32) throw new ServerException($"{path} is damaged. Put back a copy of it, or delete it: then every device signs in anew.");
    }

    public string Of(ObjectId account) => Convert.ToHexStringLower(HMACSHA256.HashData(key, account.ToByteArray()));

    public bool IsRight(ObjectId account, string? secret) =>
        CryptographicOperations.FixedTimeEquals(System.Text.Encoding.UTF8.GetBytes(Of(account)), System.Text.Encoding.UTF8.GetBytes(secret ?? ""));

    /// <summary>256 random bits as text.</summary>
    public static string NewToken() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));

    /// <summary>What is stored in place of a token.</summary>
    public static byte[] Hash(string token) => SHA256.HashData(System.Text.Encoding.UTF8.GetBytes(token));
}
