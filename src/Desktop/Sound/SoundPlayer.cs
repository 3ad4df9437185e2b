using Platform;
using Raylib_cs;

namespace Desktop.Sound;

/// <summary>
/// Lets the sounds of the game be heard: after every frame it starts, changes and ends what plays, as the list of voices says. Music
/// is read while it plays. A machine without a loudspeaker stays silent.
/// </summary>
sealed class SoundPlayer : IDisposable
{
    static readonly TimeSpan longestClose = TimeSpan.FromSeconds(1);

    readonly Dictionary<SoundClip, DecodedClip?> decoded = [];
    readonly Dictionary<Voice, IOutput> outputs = [];
    readonly bool isReady;

    public SoundPlayer()
    {
        Alsa.Hush();
        // The library calls a missing loudspeaker an error; for the game it is none.
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        isReady = Raylib.IsAudioDeviceReady();
    }

    /// <summary>Brings the loudspeaker in line with the game.</summary>
    public void Follow(IReadOnlyList<Voice> voices)
    {
        if (!isReady)
            return;

        foreach (var (voice, output) in outputs)
            if (!voices.Contains(voice))
            {
                output.Dispose();
                outputs.Remove(voice);
            }
        for (var i = 0; i < voices.Count; i++)
            Follow(voices[i]);
        foreach (var (clip, sound) in decoded)
            if (clip.Live() == null)
                Forget(clip, sound);
    }

    /// <summary>Everything falls silent; it goes on where it was when the next frame is followed.</summary>
    public void Pause()
    {
        foreach (var output in outputs.Values)
            output.IsPaused = true;
    }

    void Follow(Voice voice)
    {
        if (!outputs.TryGetValue(voice, out var output))
        {
            if (voice.IsPaused || Start(voice) is not { } started)
                return;
            outputs[voice] = output = started;
        }
        output.IsPaused = voice.IsPaused;
        output.Follow(voice);
    }

    /// <summary>A source's own clip is streamed, since it may be told to loop or to jump at any time.</summary>
    IOutput? Start(Voice voice)
    {
        var clip = voice.Clip;
        if (clip.Format == "qoa")
            return new StreamOutput(QoaReader.Open(clip.Data)!, voice);
        if (!decoded.TryGetValue(clip, out var sound))
            decoded[clip] = sound = DecodedClip.Of(clip);
        return sound == null ? null : voice.IsOneShot ? new ShortOutput(sound.Sound, voice) : new StreamOutput(sound.Read(), voice);
    }

    /// <summary>A destroyed clip may sound until the next frame; its samples must stay as long.</summary>
    void Forget(SoundClip clip, DecodedClip? sound)
    {
        if (outputs.Keys.Any(voice => voice.Clip == clip))
            return;

        sound?.Dispose();
        decoded.Remove(clip);
    }

    public void Dispose()
    {
        foreach (var output in outputs.Values)
            output.Dispose();
        foreach (var sound in decoded.Values)
            sound?.Dispose();

        // The library waits without an end for a sound server that has ended while the game ran.
        if (isReady)
            Task.Run(Raylib.CloseAudioDevice).Wait(longestClose);
    }
}
