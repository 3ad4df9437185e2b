using System.Security.Cryptography;
using System.Text;

namespace Server;

/// <summary>Account secrets come from a key that only the owner can read, so the same account always gets the same one and none is stored.</summary>
sealed class Secrets
{
    const int Bytes = 32;

    readonly byte[] key;

    Secrets(byte[] key) => this.key = key;

    /// <summary>With a new key when there is none, or a damaged one: then every device signs in anew.</summary>
    public static Secrets Open(string folder, Action<string> log)
    {
        if (Read(folder) is { } known)
            return known;

        var path = KeyFile(folder);
        if (File.Exists(path))
        {
            log($"{path} is damaged. A new key takes its place.");
            FileRetry.Run(() => File.Move(path, $"{path}.damaged", overwrite: true));
        }

        WholeFile.Write(path, RandomNumberGenerator.GetBytes(Bytes));
        return Read(folder)!;
    }

    /// <summary>Null without a sound key.</summary>
    public static Secrets? Read(string folder) =>
        File.Exists(KeyFile(folder)) && FileRetry.Run(() => File.ReadAllBytes(KeyFile(folder))) is { Length: Bytes } key ? new Secrets(key) : null;

    /// <summary>256 random bits as text.</summary>
    public static string NewToken() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(Bytes));

    /// <summary>What is stored in place of a token.</summary>
    public static byte[] Hash(string token) => SHA256.HashData(Encoding.UTF8.GetBytes(token));

    /// <summary>What is stored in place of a device's id. It does not use the key, whose loss must not cost the accounts.</summary>
    public static string? HashDevice(string? device) => device is null ? null : Convert.ToHexStringLower(Hash($"device:{device}"));

    public string Of(ObjectId account) => Sign(account.ToByteArray());

    public bool Verify(ObjectId account, string? secret) => CryptographicOperations.FixedTimeEquals(Hash(Of(account)), Hash(secret ?? ""));

    /// <summary>The text must be longer than an account's id, or the signature could be taken for that account's secret.</summary>
    public string Sign(string text) => Sign(Encoding.UTF8.GetBytes(text));

    string Sign(byte[] data) => Convert.ToHexStringLower(HMACSHA256.HashData(key, data));

    static string KeyFile(string folder) => Path.Combine(folder, "secrets.key");
}
