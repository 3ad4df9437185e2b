using System.Buffers.Binary;

namespace Platform;

/// <summary>Reads the samples of a QOA file, piece by piece. A damaged frame is silent.</summary>
public sealed class QoaReader
{
    const int Header = 8;

    readonly byte[] file;
    readonly short[] frame;
    int position, frameInMemory = -1;

    QoaReader(byte[] file, int channels, int rate, int length)
    {
        this.file = file;
        (Channels, Rate, Length) = (channels, rate, length);
        frame = new short[Qoa.InFrame * channels];
    }

    public int Channels { get; }

    /// <summary>Samples of each channel in a second, and in all.</summary>
    public int Rate { get; }
    public int Length { get; }

    /// <summary>The sample that is read next.</summary>
    public int Position
    {
        get => position;
        set => position = Math.Clamp(value, 0, Length);
    }

    /// <summary>Null when it is no such file.</summary>
    public static QoaReader? Open(byte[] file)
    {
        if (file.Length < Header * 2 || !file.AsSpan().StartsWith("qoaf"u8)) return null;

        var length = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(4));
        var rate = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(Header)) & 0xffffff;
        return file[Header] is 1 or 2 && rate > 0 && length > 0 ? new QoaReader(file, file[Header], rate, length) : null;
    }

    /// <summary>Fills the space with samples, the channels in turn; one that loops goes on at the beginning. Gives how many there are.</summary>
    public int Read(Span<short> into, bool loops)
    {
        var filled = 0;
        while (filled < into.Length)
        {
            if (position >= Length)
            {
                if (!loops) break;
                position = 0;
            }
            var (index, start) = Math.DivRem(position, Qoa.InFrame);
            if (index != frameInMemory) ReadFrame(index);
            var count = Math.Min(Math.Min(Qoa.InFrame - start, Length - position), (into.Length - filled) / Channels);
            if (count == 0) break;

            frame.AsSpan(start * Channels, count * Channels).CopyTo(into[filled..]);
            position += count;
            filled += count * Channels;
        }
        return filled;
    }

    void ReadFrame(int index)
    {
        frameInMemory = index;
        Array.Clear(frame);
        var slices = (Math.Min(Qoa.InFrame, Length - index * Qoa.InFrame) + Qoa.InSlice - 1) / Qoa.InSlice;
        var at = Header + (long)index * Qoa.FrameSize(Channels, Qoa.SlicesInFrame);
        if (at + Qoa.FrameSize(Channels, slices) > file.Length) return;

        var data = file.AsSpan((int)at + 8);
        for (var channel = 0; channel < Channels; channel++)
        {
            var foreteller = Qoa.Foreteller.Read(data[(channel * 16)..]);
            for (var slice = 0; slice < slices; slice++)
            {
                var bits = BinaryPrimitives.ReadUInt64BigEndian(data[(Channels * 16 + (slice * Channels + channel) * 8)..]);
                var scale = (int)(bits >> 60);
                for (var i = 0; i < Qoa.InSlice; i++)
                {
                    var distance = Qoa.Distance(scale, (int)(bits >> 57 - 3 * i) & 7);
                    var sample = (short)Math.Clamp(foreteller.Next + distance, short.MinValue, short.MaxValue);
                    foreteller.Learn(sample, distance);
                    frame[(slice * Qoa.InSlice + i) * Channels + channel] = sample;
                }
            }
        }
    }
}
