using System.Security.Cryptography;

namespace Platform;

/// <summary>
/// Encrypts credentials with a key of this installation. The key lies in a file that only the owner can read; on Windows it is itself
/// encrypted for the user's account.
/// </summary>
static class Vault
{
    const int KeySize = 32, NonceSize = 12, TagSize = 16;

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

    /// <summary>When it is lost with its copy, what it has sealed is given up; else nothing could ever be stored again.</summary>
    static byte[] Key()
    {
        var file = new SafeFile(Path.Combine(Folders.Persistent, "key"));
        if (file.Read(Unprotect) is { } stored)
            return stored;

        var key = RandomNumberGenerator.GetBytes(KeySize);
        file.Write(OperatingSystem.IsWindows() ? ProtectedData.Protect(key, null, DataProtectionScope.CurrentUser) : key);
        return Key();
    }

    static byte[] Unprotect(byte[] stored)
    {
        var key = OperatingSystem.IsWindows() ? ProtectedData.Unprotect(stored, null, DataProtectionScope.CurrentUser) : stored;
        return key.Length == KeySize ? key : throw new CryptographicException("it has the wrong length");
    }
}
