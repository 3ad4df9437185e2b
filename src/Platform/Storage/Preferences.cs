using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Platform;

/// <summary>
/// Small stored values by key, all held in memory. <see cref="Save"/> may be called after every change: it only marks, and at the end of the
/// frame another thread begins to write what there is by then. Pausing and quitting wait until all is on disk.
/// </summary>
public sealed class Preferences
{
    readonly string file;
    readonly Func<byte[], byte[]> seal, open;
    readonly Dictionary<string, object> values = [];
    bool marked;
    Task writing = Task.CompletedTask;

    Preferences(string file, Func<byte[], byte[]> seal, Func<byte[], byte[]> open)
    {
        (this.file, this.seal, this.open) = (Path.Combine(Folders.Persistent, file), seal, open);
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

    public void Set(string key, int value) => values[key] = value;

    public void Set(string key, float value) => values[key] = value;

    public void Set(string key, string? value) => values[key] = value ?? "";

    public bool Has(string key) => values.ContainsKey(key);

    public void Delete(string key) => values.Remove(key);

    public void DeleteAll() => values.Clear();

    public void Save() => marked = true;

    internal static void Reset()
    {
        Plain = new Preferences("preferences.json", static data => data, static data => data);
        Protected = new Preferences("credentials", Vault.Seal, Vault.Open);
        Own = new Preferences("device.json", static data => data, static data => data);
    }

    /// <param name="wait">Return only when all is on disk.</param>
    internal static void WriteMarked(bool wait = false)
    {
        Plain.Write(wait);
        Protected.Write(wait);
        Own.Write(wait);
    }

    void Read()
    {
        if (!File.Exists(file)) return;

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
            var aside = $"{file}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
            File.Move(file, aside, overwrite: true);
            Log.Write(LogType.Error, $"The stored settings in {file} can't be read and were set aside as {Path.GetFileName(aside)}: {e.Message}");
        }
    }

    void Write(bool wait)
    {
        // While an earlier state is still being written, the mark stays for a later frame.
        if (marked && (wait || writing.IsCompleted))
        {
            marked = false;
            var (before, now) = (writing, new Dictionary<string, object>(values));
            writing = Task.Run(() =>
            {
                before.Wait();
                Store(now);
            });
        }

        if (wait) writing.Wait();
    }

    void Store(Dictionary<string, object> now)
    {
        try
        {
            Folders.WriteWhole(file, seal(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(now, Formatting.Indented))));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(LogType.Error, $"The settings can't be stored in {file}: {e.Message}");
        }
    }
}
