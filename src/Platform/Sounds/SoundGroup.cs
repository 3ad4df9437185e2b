namespace Platform;

/// <summary>Sources that are made louder or softer together.</summary>
public sealed class SoundGroup
{
    static readonly Dictionary<string, SoundGroup> all = [];

    SoundGroup(string name) => Name = name;

    public string Name { get; }
    public float Volume { get; set; } = 1;

    /// <summary>The group of that name; always the same one.</summary>
    public static SoundGroup Of(string name) => all.TryGetValue(name, out var group) ? group : all[name] = new SoundGroup(name);

    internal static void Reset() => all.Clear();
}
