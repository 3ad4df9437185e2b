namespace Platform;

/// <summary>The sounds that play. Their time runs even without a loudspeaker; a program that has one follows <see cref="Voices"/> after every frame.</summary>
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
            if (!voice.IsPaused && voice.BeganInFrame != Clock.Frame)
                voice.Time += Clock.RealFrameTime;
            if (voice.Time < voice.Clip.Length && !voice.Clip.Gone)
                continue;

            if (voice.Loops && voice.Clip is { Gone: false, Length: > 0 })
                voice.Time %= voice.Clip.Length;
            else
                voices.RemoveAt(i);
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
