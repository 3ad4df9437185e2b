using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Platform;

/// <summary>
/// Small stored values by key, all held in memory. <see cref="Save"/> may be called after every change: it only marks, and at the end of the
/// frame another thread begins to write what there is by then. After some seconds without a change, the file's copy gets the last one too. Pausing
/// and quitting write every change into both and wait until it is on disk.
/// </summary>
public sealed class Preferences
{
    /// <summary>Without a change for so long, the copy is brought up to date. Sooner, each change would be written twice.</summary>
    const double QuietSeconds = 10;

    /// <summary>NaN and infinity must come back as numbers, too.</summary>
    static readonly JsonSerializerSettings format = new() { Formatting = Formatting.Indented, FloatFormatHandling = FloatFormatHandling.Symbol };

    readonly string path;
    readonly SafeFile file;
    readonly Func<byte[], byte[]> seal, open;
    readonly Dictionary<string, object> values;
    bool marked, changed, isCopyBehind;
    double writtenAt;

    /// <summary>Tells whether the last writing worked; one that failed is tried again the next time.</summary>
    Task<bool> writing = Task.FromResult(true);

    Preferences(string name, Func<byte[], byte[]> seal, Func<byte[], byte[]> open)
    {
        path = Path.Combine(Folders.Persistent, name);
        file = new SafeFile(path);
        this.seal = seal;
        this.open = open;
        values = file.Read(Parse) ?? [];
    }

    public static Preferences Plain { get; private set; } = null!;

    /// <summary>For credentials: encrypted on disk, never logged.</summary>
    public static Preferences Protected { get; private set; } = null!;

    /// <summary>For the platform itself: the game can't delete it.</summary>
    internal static Preferences Own { get; private set; } = null!;

    /// <summary>What was lost by damage to their files, as the start has found it.</summary>
    public static FileLoss Loss => All.Max(kind => kind.file.Loss);

    static Preferences[] All { get; set; } = [];

    public int GetInt(string key, int missing = 0) => values.GetValueOrDefault(key) is int value ? value : missing;

    public float GetFloat(string key, float missing = 0) => values.GetValueOrDefault(key) is float value ? value : missing;

    public string GetText(string key, string missing = "") => values.GetValueOrDefault(key) is string value ? value : missing;

    public void Set(string key, int value) => Put(key, value);

    public void Set(string key, float value) => Put(key, value);

    public void Set(string key, string? value) => Put(key, value ?? "");

    public bool Has(string key) => values.ContainsKey(key);

    public void Delete(string key) => changed |= values.Remove(key);

    public void DeleteAll()
    {
        values.Clear();
        changed = true;
    }

    public void Save() => marked = true;

    internal static void Reset()
    {
        Plain = new Preferences("preferences.json", static data => data, static data => data);
        Protected = new Preferences("credentials", Vault.Seal, Vault.Open);
        Own = new Preferences("device.json", static data => data, static data => data);
        All = [Plain, Protected, Own];
    }

    /// <summary>Begins to write what was saved. While an earlier state is still being written, the mark stays for a later frame.</summary>
    internal static void WriteMarked()
    {
        foreach (var kind in All)
            if (kind.writing.IsCompleted && (kind.marked || kind.isCopyBehind && Clock.Elapsed > kind.writtenAt + QuietSeconds))
                kind.BeginWriting(renewsCopy: !kind.marked);
    }

    internal static void WriteAll()
    {
        foreach (var kind in All)
            kind.WriteThrough();
    }

    /// <summary>Returns when every change is on disk, and in the copy.</summary>
    internal void WriteThrough()
    {
        writing.Wait();
        BeginWriting(renewsCopy: false);
        writing.Wait();
        BeginWriting(renewsCopy: true);
        writing.Wait();
    }

    void Put(string key, object value)
    {
        changed |= !value.Equals(values.GetValueOrDefault(key));
        values[key] = value;
    }

    Dictionary<string, object> Parse(byte[] data)
    {
        var text = Encoding.UTF8.GetString(open(data));
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
        var read = new Dictionary<string, object>();
        foreach (var (key, value) in JObject.Load(reader))
            read[key] = value!.Type switch
            {
                JTokenType.Integer => value.Value<int>(),
                JTokenType.Float => value.Value<float>(),
                JTokenType.String => value.Value<string>()!,
                _ => throw new InvalidDataException($"\"{key}\" holds neither a number nor a text"),
            };
        return read;
    }

    /// <param name="renewsCopy">Writes the same once more, if the last change is in the file alone.</param>
    void BeginWriting(bool renewsCopy)
    {
        var isNew = changed || !writing.Result;
        if (isNew || renewsCopy && isCopyBehind)
        {
            var now = new Dictionary<string, object>(values);
            writing = Task.Run(() => Store(now));
            isCopyBehind = isNew;
            writtenAt = Clock.Elapsed;
        }

        marked = changed = false;
    }

    bool Store(Dictionary<string, object> now)
    {
        try
        {
            file.Write(seal(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(now, format))));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or CryptographicException)
        {
            Log.Write(LogType.Error, $"The settings can't be stored in {path}: {e.Message}");
            return false;
        }
    }
}
