using Platform;

namespace Journeys;

/// <summary>An event as the maker's back end got it. Its entries are in that order: real numbers, whole numbers, texts.</summary>
public sealed record Report(string Name, OrderedDictionary<string, string> Entries)
{
    public string this[string key] => Entries[key];

    public long Number(string key) => long.Parse(Entries[key]);

    /// <summary>The values of these keys, with spaces between them.</summary>
    public string Values(params string[] keys) => string.Join(' ', keys.Select(key => Entries[key]));
}

public sealed partial class ScriptedPlayer
{
    /// <summary>The events that are sent meanwhile; the game must not be killed in that time.</summary>
    public List<Report> ReportsDuring(Action action)
    {
        List<Report> reports = [];
        Services.Called += Hear;
        action();
        Services.Called -= Hear;
        return reports;

        void Hear(ServiceCall call)
        {
            if (call.Service != nameof(PellucorSDK.Pellucor) || call.Text.Split(": ", 2) is not [var name, var text])
                return;

            var entries = text.Split(", ").Select(entry => entry.Split('=', 2)).Where(parts => parts.Length == 2);
            reports.Add(new(name, new(entries.Select(parts => KeyValuePair.Create(parts[0], parts[1])))));
        }
    }
}
