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

/// <summary>One sound that can be heard now.</summary>
public sealed class Voice
{
    internal Voice(SoundSource source, SoundClip clip, float volume, float time, bool isOneShot) =>
        (Source, Clip, OwnVolume, Time, IsOneShot) = (source, clip, volume, time, isOneShot);

    public SoundSource Source { get; }
    public SoundClip Clip { get; }

    /// <summary>How far it has played, in seconds.</summary>
    public float Time { get; internal set; }

    public bool IsPaused { get; internal set; }

    /// <summary>Started by <see cref="SoundSource.PlayOnce"/>: it never loops, and others may sound beside it.</summary>
    public bool IsOneShot { get; }

    public bool Loops => !IsOneShot && Source.Loop;

    /// <summary>With the source's and the group's volume.</summary>
    public float Volume => OwnVolume * Source.Volume * (Source.Group?.Volume ?? 1);

    float OwnVolume { get; }
}

/// <summary>All that sounds. It keeps time without a loudspeaker; whoever has one follows <see cref="Voices"/> after every frame.</summary>
public static class Sounds
{
    static readonly List<Voice> voices = [];

    public static IReadOnlyList<Voice> Voices => voices;

    internal static void Add(Voice voice) => voices.Add(voice);

    internal static void End(SoundSource source, bool oneShotsToo)
    {
        for (var i = voices.Count - 1; i >= 0; i--)
            if (voices[i].Source == source && (oneShotsToo || !voices[i].IsOneShot))
                voices.RemoveAt(i);
    }

    internal static void RunFrame()
    {
        for (var i = voices.Count - 1; i >= 0; i--)
        {
            var voice = voices[i];
            if (voice.IsPaused) continue;

            voice.Time += Clock.RealFrameTime;
            if (voice.Time < voice.Clip.Length && !voice.Clip.Gone) continue;

            if (voice.Loops && voice.Clip is { Gone: false, Length: > 0 }) voice.Time %= voice.Clip.Length;
            else voices.RemoveAt(i);
        }
    }

    internal static void Reset()
    {
        voices.Clear();
        SoundGroup.Reset();
    }

    internal static void Pause(SoundSource source, bool paused)
    {
        foreach (var voice in voices)
            if (voice.Source == source)
                voice.IsPaused = paused;
    }

    /// <summary>The voice of the source's own clip, if that plays.</summary>
    internal static Voice? Of(SoundSource source)
    {
        foreach (var voice in voices)
            if (voice.Source == source && !voice.IsOneShot)
                return voice;

        return null;
    }
}
