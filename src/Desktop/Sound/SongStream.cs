using Platform;
using Raylib_cs;

namespace Desktop.Sound;

/// <summary>
/// Music on its way to the loudspeaker, read piece by piece. The sound library could read such files itself, but reads past the end of
/// what it holds in memory.
/// </summary>
sealed unsafe class SongStream : IDisposable
{
    /// <summary>The loudspeaker has two pieces of so many samples ahead: a frame of the game may take a quarter of a second without a gap.</summary>
    const int Piece = 2 * Qoa.InFrame;

    readonly QoaReader reader;
    readonly AudioStream stream;
    readonly short[] piece;
    readonly bool loops;

    SongStream(QoaReader reader, bool loops)
    {
        (this.reader, this.loops) = (reader, loops);
        piece = new short[Piece * reader.Channels];
        Raylib.SetAudioStreamBufferSizeDefault(Piece);
        stream = Raylib.LoadAudioStream((uint)reader.Rate, 16, (uint)reader.Channels);
    }

    public static SongStream? Open(byte[] file, float time, bool loops)
    {
        if (QoaReader.Open(file) is not { } reader)
            return null;
        var song = new SongStream(reader, loops) { Time = time };
        song.Feed();
        Raylib.PlayAudioStream(song.stream);
        return song;
    }

    /// <summary>How far it has been read: a little ahead of what is heard.</summary>
    public float Time
    {
        get => (float)reader.Position / reader.Rate;
        set => reader.Position = (int)(value * reader.Rate);
    }

    public float Volume
    {
        set => Raylib.SetAudioStreamVolume(stream, value);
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

    /// <summary>Hands on what there is room for.</summary>
    public void Feed()
    {
        while (Raylib.IsAudioStreamProcessed(stream))
        {
            var count = reader.Read(piece, loops);
            if (count == 0)
                return;
            fixed (short* samples = piece)
                Raylib.UpdateAudioStream(stream, samples, count / reader.Channels);
        }
    }

    public void Dispose() => Raylib.UnloadAudioStream(stream);
}
