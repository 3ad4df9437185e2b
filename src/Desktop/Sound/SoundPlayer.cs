using Platform;
using Raylib_cs;
using RaylibSound = Raylib_cs.Sound;

namespace Desktop.Sound;

/// <summary>
/// Lets the sounds of the game be heard: after every frame it starts, changes and ends what plays, as the list of voices says. Music
/// is read while it plays. A machine without a loudspeaker stays silent.
/// </summary>
sealed unsafe class SoundPlayer : IDisposable
{
    /// <summary>Music that is farther from the voice's time than this is set anew, in seconds.</summary>
    const float Drift = 1;

    /// <summary>One voice on its way to the loudspeaker.</summary>
    sealed class Output(RaylibSound sound, SongStream? song)
    {
        public readonly RaylibSound Sound = sound;
        public readonly SongStream? Song = song;
        public float Volume = -1;
        public bool IsPaused, IsWanted;
    }

    readonly Dictionary<SoundClip, RaylibSound> loaded = [];
    readonly Dictionary<Voice, Output> outputs = [];
    readonly List<Voice> over = [];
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
        foreach (var output in outputs.Values)
            output.IsWanted = false;
        foreach (var voice in voices)
        {
            if (!outputs.TryGetValue(voice, out var output))
            {
                if (Start(voice) is not { } started)
                    continue;
                outputs[voice] = output = started;
            }
            output.IsWanted = true;
            Adjust(voice, output);
        }

        over.Clear();
        foreach (var (voice, output) in outputs)
            if (!output.IsWanted)
                over.Add(voice);
        foreach (var voice in over)
        {
            End(outputs[voice]);
            outputs.Remove(voice);
        }
        Trim();
    }

    /// <summary>Everything falls silent, and goes on where it was.</summary>
    public void Pause(bool isPaused)
    {
        if (isReady)
            Raylib.SetMasterVolume(isPaused ? 0 : 1);
    }

    Output? Start(Voice voice)
    {
        var clip = voice.Clip;
        if (clip.Format == "qoa")
            return SongStream.Open(clip.Data, voice.Time, voice.Loops) is { } song ? new Output(default, song) : null;
        if (!loaded.TryGetValue(clip, out var sound))
        {
            var wave = LoadWave(clip);
            loaded[clip] = sound = Raylib.LoadSoundFromWave(wave);
            Raylib.UnloadWave(wave);
        }
        if (!Raylib.IsSoundValid(sound))
            return null;
        // Each voice has a player of its own, so that the same sound can overlap itself.
        var copy = Raylib.LoadSoundAlias(sound);
        Raylib.PlaySound(copy);
        return new Output(copy, null);
    }

    static Wave LoadWave(SoundClip clip)
    {
        fixed (byte* format = FormatOf(clip), bytes = clip.Data)
            return Raylib.LoadWaveFromMemory((sbyte*)format, bytes, clip.Data.Length);
    }

    static ReadOnlySpan<byte> FormatOf(SoundClip clip) => clip.Format == "ogg" ? ".ogg\0"u8 : ".wav\0"u8;

    static void Adjust(Voice voice, Output output)
    {
        if (voice.IsPaused != output.IsPaused)
        {
            output.IsPaused = voice.IsPaused;
            if (output.Song is { } song)
                song.IsPaused = output.IsPaused;
            else if (output.IsPaused)
                Raylib.PauseSound(output.Sound);
            else
                Raylib.ResumeSound(output.Sound);
        }
        if (voice.Volume != output.Volume)
        {
            output.Volume = voice.Volume;
            if (output.Song is { } song)
                song.Volume = voice.Volume;
            else
                Raylib.SetSoundVolume(output.Sound, voice.Volume);
        }
        if (output.Song is { } stream)
        {
            var ahead = MathF.Abs(stream.Time - voice.Time);
            if (!voice.IsPaused && MathF.Min(ahead, MathF.Abs(voice.Clip.Length - ahead)) > Drift)
                stream.Time = voice.Time;
            stream.Feed();
        }
        else if (voice.Loops && !voice.IsPaused && !Raylib.IsSoundPlaying(output.Sound))
            Raylib.PlaySound(output.Sound);
    }

    static void End(Output output)
    {
        if (output.Song is { } song)
            song.Dispose();
        else
        {
            Raylib.StopSound(output.Sound);
            Raylib.UnloadSoundAlias(output.Sound);
        }
    }

    /// <summary>Lets go of clips that were destroyed.</summary>
    void Trim()
    {
        foreach (var (clip, sound) in loaded)
            if (clip.Live() == null)
            {
                Raylib.UnloadSound(sound);
                loaded.Remove(clip);
            }
    }

    public void Dispose()
    {
        foreach (var output in outputs.Values)
            End(output);
        foreach (var sound in loaded.Values)
            Raylib.UnloadSound(sound);
        if (isReady)
            Raylib.CloseAudioDevice();
    }
}
