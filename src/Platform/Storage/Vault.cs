using System.Security.Cryptography;

namespace Platform;

/// <summary>
/// Encrypts credentials with a key of this installation. The key lies in a file that only the owner can read; on Windows it is itself
/// encrypted for the user's account.
/// </summary>
static class Vault
{
    const int KeySize = 32, NonceSize = 12, TagSize = 16;

    static string KeyFile => Path.Combine(Folders.Persistent, "key");

    public static byte[] Seal(byte[] data)
    {
        var sealedData = new byte[NonceSize + TagSize + data.Length];
        var nonce = sealedData.AsSpan(0, NonceSize);
        var tag = sealedData.AsSpan(NonceSize, TagSize);
        RandomNumberGenerator.Fill(nonce);
        using var aes = new AesGcm(Key(), TagSize);
        aes.Encrypt(nonce, data, sealedData.AsSpan(NonceSize + TagSize), tag);
        return sealedData;
    }

    public static byte[] Open(byte[] data)
    {
        if (data.Length < NonceSize + TagSize)
            throw new InvalidDataException("The file is too short.");

        var plain = new byte[data.Length - NonceSize - TagSize];
        using var aes = new AesGcm(Key(), TagSize);
        aes.Decrypt(data.AsSpan(0, NonceSize), data.AsSpan(NonceSize + TagSize), data.AsSpan(NonceSize, TagSize), plain);
        return plain;
    }

    static byte[] Key() => StoredKey() ?? NewKey();

    /// <summary>A damaged key is given up, with what it has sealed; else nothing could ever be stored again.</summary>
    static byte[]? StoredKey()
    {
        if (!File.Exists(KeyFile))
            return null;

        try
        {
            var stored = File.ReadAllBytes(KeyFile);
            var key = OperatingSystem.IsWindows() ? ProtectedData.Unprotect(stored, null, DataProtectionScope.CurrentUser) : stored;
            return key.Length == KeySize ? key : throw new CryptographicException("It has the wrong length.");
        }
        catch (CryptographicException e)
        {
            Log.Write(LogType.Error, $"The key in {KeyFile} can't be used ({e.Message}); {Folders.SetAside(KeyFile)}.");
            return null;
        }
    }

    static byte[] NewKey()
    {
        var key = RandomNumberGenerator.GetBytes(KeySize);
        if (OperatingSystem.IsWindows())
        {
            File.WriteAllBytes(KeyFile, ProtectedData.Protect(key, null, DataProtectionScope.CurrentUser));
            return key;
        }

        using var file = new FileStream(KeyFile, new FileStreamOptions
        {
            Mode = FileMode.CreateNew,
            Access = FileAccess.Write,
            UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite,
        });
        file.Write(key);
        file.Flush(flushToDisk: true);
        return key;
    }
}
