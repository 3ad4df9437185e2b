using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Platform;

/// <summary>
/// Small stored values by key, all held in memory. <see cref="Save"/> may be called after every change: it only marks, and at the end of the
/// frame another thread begins to write what there is by then. Pausing and quitting write every change and wait until it is on disk.
/// </summary>
public sealed class Preferences
{
    /// <summary>Numbers without a value, too, must come back as numbers.</summary>
    static readonly JsonSerializerSettings format = new() { Formatting = Formatting.Indented, FloatFormatHandling = FloatFormatHandling.Symbol };

    readonly string file;
    readonly Func<byte[], byte[]> seal, open;
    readonly Dictionary<string, object> values = [];
    bool marked, changed;

    /// <summary>Tells whether it worked; what did not is tried again the next time.</summary>
    Task<bool> writing = Task.FromResult(true);

    Preferences(string file, Func<byte[], byte[]> seal, Func<byte[], byte[]> open)
    {
        this.file = Path.Combine(Folders.Persistent, file);
        this.seal = seal;
        this.open = open;
        Read();
    }

    public static Preferences Plain { get; private set; } = null!;

    /// <summary>For credentials: encrypted on disk, never logged.</summary>
    public static Preferences Protected { get; private set; } = null!;

    /// <summary>For the platform itself: the game can't delete it.</summary>
    internal static Preferences Own { get; private set; } = null!;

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
    }

    /// <summary>Begins to write what was saved. While an earlier state is still being written, the mark stays for a later frame.</summary>
    internal static void WriteMarked()
    {
        foreach (var kind in (ReadOnlySpan<Preferences>)[Plain, Protected, Own])
            if (kind.marked && kind.writing.IsCompleted)
                kind.BeginWriting();
    }

    /// <summary>Returns when every change is on disk.</summary>
    internal static void WriteAll()
    {
        foreach (var kind in (ReadOnlySpan<Preferences>)[Plain, Protected, Own])
        {
            kind.writing.Wait();
            kind.BeginWriting();
            kind.writing.Wait();
        }
    }

    void Put(string key, object value)
    {
        changed |= !value.Equals(values.GetValueOrDefault(key));
        values[key] = value;
    }

    void Read()
    {
        if (!File.Exists(file))
            return;

        try
        {
            var text = Encoding.UTF8.GetString(open(File.ReadAllBytes(file)));
            using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
            foreach (var (key, value) in JObject.Load(reader))
                values[key] = value!.Type switch
                {
                    JTokenType.Integer => value.Value<int>(),
                    JTokenType.Float => value.Value<float>(),
                    JTokenType.String => value.Value<string>()!,
                    _ => throw new InvalidDataException($"\"{key}\" holds neither a number nor a text."),
                };
        }
        catch (Exception e)
        {
            values.Clear();
            Log.Write(LogType.Error, $"The stored settings in {file} can't be read ({e.Message}); {Folders.SetAside(file)}.");
        }
    }

    void BeginWriting()
    {
        if (changed || !writing.Result)
        {
            var now = new Dictionary<string, object>(values);
            writing = Task.Run(() => Store(now));
        }

        marked = changed = false;
    }

    bool Store(Dictionary<string, object> now)
    {
        try
        {
            Folders.WriteWhole(file, seal(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(now, format))));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or CryptographicException)
        {
            Log.Write(LogType.Error, $"The settings can't be stored in {file}: {e.Message}");
            return false;
        }
    }
}
