using System.Security.Cryptography;
using Game;
using Newtonsoft.Json;
using Platform;

namespace PellucorSDK;

/// <summary>
/// A record that is kept as encrypted JSON, and nothing else in its file. The record in memory is the truth; the file is read once and rewritten after
/// each change.
/// </summary>
public abstract class EncryptedFile<T> where T : class, new()
{
    readonly string path, service;
    readonly SafeFile file;
    readonly AesEncryptor cipher;
    readonly ILogger log;

    /// <param name="service">Names the file in the log.</param>
    protected EncryptedFile(string name, bool isProduction, string password, string service, ILogger log)
    {
        path = Path.Combine(Folders.Persistent, "orvell", isProduction ? $"{name}.data" : $"{name}-test.data");
        file = new SafeFile(path, hasSum: false);
        cipher = new AesEncryptor(password, SettingsHelper.SdkFileVector);
        this.service = service;
        this.log = log;
        var stored = file.Read(Parse);
        if (file.Loss == FileLoss.Everything)
            LossNotice.Show(file.Loss);
        if (stored != null || file.Loss != FileLoss.None)
        {
            Data = stored ?? new();
            return;
        }

        Data = TakeOverPreferences();
        Preferences.Plain.Save();
        WriteLocalData();
    }

    protected T Data { get; }

    /// <summary>When the disk refuses, the run goes on with what it has in memory.</summary>
    public void WriteLocalData()
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            var data = cipher.Encrypt(JsonConvert.SerializeObject(Data));

            // The copy holds the last change too.
            file.Write(data);
            file.Write(data);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or CryptographicException or ArgumentException)
        {
            Log.Write(LogType.Error, $"The data of {service} can't be stored in {path}: {e.Message}");
        }
    }

    /// <summary>The record as earlier versions kept it among the preferences.</summary>
    protected abstract T TakeOverPreferences();

    /// <summary>The key is deleted even if its value can't be read.</summary>
    protected static TValue? TakePreference<TValue>(string key)
    {
        var text = Preferences.Plain.GetText(key);
        Preferences.Plain.Delete(key);
        try
        {
            return text == "" ? default : JsonConvert.DeserializeObject<TValue>(text);
        }
        catch (JsonException)
        {
            Log.Write(LogType.Error, "Cann't parse value");
            return default;
        }
    }

    T Parse(byte[] stored)
    {
        try
        {
            var text = cipher.Decrypt(stored);
            log.LogDebug($"Read Local Data: {SdkJson.WithoutCredentials(text)}");
            return JsonConvert.DeserializeObject<T>(text) ?? throw new InvalidDataException("It is empty.");
        }
        catch (Exception e)
        {
            log.LogError($"Cann't parse {service} locald data. {e.Message}");
            throw;
        }
    }
}
