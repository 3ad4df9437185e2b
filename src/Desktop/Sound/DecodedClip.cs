using Platform;
using Raylib_cs;
using RaylibSound = Raylib_cs.Sound;

namespace Desktop.Sound;

/// <summary>A WAV or Ogg Vorbis file, unpacked as a whole.</summary>
sealed unsafe class DecodedClip : IDisposable
{
    sealed class Reader(short[] all, int channels, int rate) : Samples(channels, rate, all.Length / channels)
    {
        protected override ReadOnlySpan<short> From(int position) => all.AsSpan(position * Channels);
    }

    readonly short[] all;
    readonly int channels, rate;

    DecodedClip(Wave wave)
    {
        Raylib.WaveFormat(&wave, (int)wave.SampleRate, 16, (int)wave.Channels);
        (channels, rate) = ((int)wave.Channels, (int)wave.SampleRate);
        // The library counts the samples of one channel.
        all = new ReadOnlySpan<short>(wave.Data, (int)wave.SampleCount * channels).ToArray();
        Sound = Raylib.LoadSoundFromWave(wave);
        Raylib.UnloadWave(wave);
    }

    public RaylibSound Sound { get; }

    /// <summary>Null when the file is damaged.</summary>
    public static DecodedClip? Of(SoundClip clip)
    {
        fixed (byte* format = clip.Format == "ogg" ? ".ogg\0"u8 : ".wav\0"u8, bytes = clip.Data)
        {
            var wave = Raylib.LoadWaveFromMemory((sbyte*)format, bytes, clip.Data.Length);
            return Raylib.IsWaveValid(wave) ? new DecodedClip(wave) : null;
        }
    }

    public Samples Read() => new Reader(all, channels, rate);

    public void Dispose() => Raylib.UnloadSound(Sound);
}
