using System.IO.Enumeration;
using Newtonsoft.Json;

namespace Server.Switches;

/// <summary>For trying things out: a file in the data folder, read again whenever it changes. Without it nothing is switched.</summary>
sealed class SwitchFile(string path, Action<string> log)
{
    static readonly JsonSerializerSettings Reading = new()
    {
        MissingMemberHandling = MissingMemberHandling.Error,
        NullValueHandling = NullValueHandling.Ignore,
    };

    readonly Lock gate = new();
    (DateTime Written, long Length) known;

    public SwitchSettings Current { get; private set; } = new();

    /// <summary>Looks whether the file has changed; each request does it first.</summary>
    public void Refresh()
    {
        lock (gate)
        {
            var file = new FileInfo(path);
            var found = file.Exists ? (file.LastWriteTimeUtc, file.Length) : default;
            if (found == known) return;

            known = found;
            Current = file.Exists ? Read() ?? Current : new();
        }
    }

    /// <summary>The fault that hits this call, if any; it counts as used.</summary>
    public Fault? Take(string call)
    {
        lock (gate)
        {
            var fault = Current.Faults.Find(it => it.Calls > 0 && FileSystemName.MatchesSimpleExpression(it.Path, call));
            if (fault is not null) fault.Calls--;
            return fault;
        }
    }

    SwitchSettings? Read()
    {
        try
        {
            var settings = JsonConvert.DeserializeObject<SwitchSettings>(File.ReadAllText(path), Reading) ?? new();
            return settings.FindError() is { } error ? throw new JsonSerializationException(error) : settings;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
        {
            log($"The switches in {path} can't be read and stay as they are: {exception.Message}");
            return null;
        }
    }
}
