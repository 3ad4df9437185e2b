using Platform;
using Raylib_cs;

namespace Desktop.Sound;

/// <summary>
/// A sound that is handed on piece by piece: so it can begin anywhere and loop without a gap. The sound library could stream files itself,
/// but reads past the end of what it holds in memory.
/// </summary>
sealed unsafe class StreamOutput : IOutput
{
    /// <summary>The loudspeaker has two pieces of so many seconds ahead: a frame of the game may take as long as one without a gap.</summary>
    const float PieceSeconds = 0.25f;

    /// <summary>A stream that is more than so many seconds away from the voice's time jumps to it.</summary>
    const float Drift = 1;

    readonly Samples samples;
    readonly AudioStream stream;
    readonly short[] piece;

    public StreamOutput(Samples samples, Voice voice)
    {
        this.samples = samples;
        var length = (int)(samples.Rate * PieceSeconds);
        piece = new short[length * samples.Channels];
        Raylib.SetAudioStreamBufferSizeDefault(length);
        stream = Raylib.LoadAudioStream((uint)samples.Rate, 16, (uint)samples.Channels);
        Time = voice.Time;
        Raylib.PlayAudioStream(stream);
        Follow(voice);
    }

    public bool IsPaused
    {
        set
        {
            if (value)
                Raylib.PauseAudioStream(stream);
            else
                Raylib.ResumeAudioStream(stream);
        }
    }

    /// <summary>How far it has been read: a little ahead of what is heard.</summary>
    float Time
    {
        get => (float)samples.Position / samples.Rate;
        set => samples.Position = (int)(value * samples.Rate);
    }

    public void Follow(Voice voice)
    {
        Raylib.SetAudioStreamVolume(stream, voice.Volume * IOutput.Gain);
        var apart = MathF.Abs(Time - voice.Time);
        if (MathF.Min(apart, MathF.Abs(voice.Clip.Length - apart)) > Drift)
            Time = voice.Time;
        while (Raylib.IsAudioStreamProcessed(stream) && samples.Read(piece, voice.Loops) is > 0 and var count)
            fixed (short* data = piece)
                Raylib.UpdateAudioStream(stream, data, count / samples.Channels);
    }

    public void Dispose() => Raylib.UnloadAudioStream(stream);
}
