using System.IO.Enumeration;
using Newtonsoft.Json;

namespace Server.Switches;

/// <summary>For trying things out: a file in the data folder, read again whenever it changes. Without it nothing is switched.</summary>
sealed class SwitchFile(string path, TimeProvider time, Action<string> log)
{
    static readonly JsonSerializerSettings Reading = new()
    {
        MissingMemberHandling = MissingMemberHandling.Error,
        NullValueHandling = NullValueHandling.Ignore,
    };

    readonly Lock gate = new();
    (DateTime Written, long Length) known;

    /// <summary>When the present switches were read, and what the clock had gained by its speed until then.</summary>
    (DateTime At, TimeSpan Gained) start = (time.GetUtcNow().UtcDateTime, TimeSpan.Zero);

    public SwitchSettings Current { get; private set; } = new();

    /// <summary>The machine's time with the offset and the speed. A change of the speed does not make it jump.</summary>
    public DateTime Now
    {
        get
        {
            lock (gate)
                return MachineTime + Current.ClockOffset + Gained;
        }
    }

    /// <summary>None while no maintenance is announced; zero or less once it has begun.</summary>
    public TimeSpan? UntilMaintenance
    {
        get
        {
            lock (gate)
                return Current.MaintenanceIn - (MachineTime - start.At);
        }
    }

    DateTime MachineTime => time.GetUtcNow().UtcDateTime;
    TimeSpan Gained => start.Gained + (MachineTime - start.At) * (Current.ClockSpeed - 1);

    /// <summary>Looks whether the file has changed; each request does it first.</summary>
    public void Refresh()
    {
        lock (gate)
        {
            var file = new FileInfo(path);
            var found = file.Exists ? (file.LastWriteTimeUtc, file.Length) : default;
            if (found == known)
                return;

            known = found;
            if ((file.Exists ? Read() : new()) is not { } read)
                return;

            start = (MachineTime, Gained);
            Current = read;
        }
    }

    /// <summary>The fault that hits this call, if any; it counts as used.</summary>
    public Fault? Take(string call)
    {
        lock (gate)
        {
            var fault = Current.Faults.Find(it =>
                it.Calls > 0 && FileSystemName.MatchesSimpleExpression(it.Path, call) && Random.Shared.NextDouble() < it.Share);
            if (fault is not null)
                fault.Calls--;
            return fault;
        }
    }

    /// <summary>The switched change flags, once.</summary>
    public NotifyFlags TakeFlags()
    {
        lock (gate)
        {
            var flags = Current.Flags;
            Current.Flags = NotifyFlags.None;
            return flags;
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
