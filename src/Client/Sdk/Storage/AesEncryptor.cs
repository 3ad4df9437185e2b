using System.Security.Cryptography;
using System.Text;

namespace PellucorSDK;

/// <summary>AES-256 in CBC mode with a fixed vector, as the SDK's files have always been written.</summary>
public sealed class AesEncryptor(string password, string vector)
{
    const int KEY_SIZE = 256, Rounds = 100;

    /// <summary>A damaged byte turns its whole block into noise, which is hardly ever text.</summary>
    static readonly UTF8Encoding strictText = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    readonly byte[] key = DeriveKey(password), iv = Encoding.UTF8.GetBytes(vector);

    public byte[] Encrypt(string text)
    {
        using var aes = CreateCipher();
        return aes.EncryptCbc(Encoding.UTF8.GetBytes(text), iv);
    }

    /// <exception cref="CryptographicException">The key is another one, or the bytes are damaged.</exception>
    /// <exception cref="ArgumentException">The same, where the padding looks right by chance.</exception>
    public string Decrypt(byte[] bytes)
    {
        using var aes = CreateCipher();
        return strictText.GetString(aes.DecryptCbc(bytes, iv));
    }

    /// <summary>PBKDF1 without salt gives 20 bytes; the other 12 come from its last round once more, with a "1" in front.</summary>
    static byte[] DeriveKey(string password)
    {
        var state = Encoding.UTF8.GetBytes(password);
        for (var round = 1; round < Rounds; round++)
            state = SHA1.HashData(state);

        byte[] bytes = [.. SHA1.HashData(state), .. SHA1.HashData([(byte)'1', .. state])];
        return bytes[..(KEY_SIZE / 8)];
    }

    Aes CreateCipher()
    {
        var aes = Aes.Create();
        aes.Key = key;
        return aes;
    }
}
