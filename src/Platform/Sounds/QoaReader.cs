using System.Buffers.Binary;

namespace Platform;

/// <summary>Reads the samples of a QOA file, piece by piece. A damaged frame is silent.</summary>
public sealed class QoaReader : Samples
{
    const int Header = 8;

    readonly byte[] file;
    readonly short[] frame;
    int frameInMemory = -1;

    QoaReader(byte[] file, int channels, int rate, int length) : base(channels, rate, length)
    {
        this.file = file;
        frame = new short[Qoa.InFrame * channels];
    }

    /// <summary>Opens a file of sound; null when it has another format.</summary>
    public static QoaReader? Open(byte[] file)
    {
        if (file.Length < Header * 2 || !file.AsSpan().StartsWith("qoaf"u8))
            return null;

        var length = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(4));
        var rate = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(Header)) & 0xffffff;
        return file[Header] is 1 or 2 && rate > 0 && length > 0 ? new QoaReader(file, file[Header], rate, length) : null;
    }

    protected override ReadOnlySpan<short> From(int position)
    {
        var (index, start) = Math.DivRem(position, Qoa.InFrame);
        if (index != frameInMemory)
            ReadFrame(index);
        return frame.AsSpan(start * Channels);
    }

    void ReadFrame(int index)
    {
        frameInMemory = index;
        Array.Clear(frame);
        var slices = (Math.Min(Qoa.InFrame, Length - index * Qoa.InFrame) + Qoa.InSlice - 1) / Qoa.InSlice;
        var at = Header + (long)index * Qoa.FrameSize(Channels, Qoa.SlicesInFrame);
        if (at + Qoa.FrameSize(Channels, slices) > file.Length)
            return;

        var data = file.AsSpan((int)at + 8);
        for (var channel = 0; channel < Channels; channel++)
        {
            var predictor = Qoa.Predictor.Read(data[(channel * 16)..]);
            for (var slice = 0; slice < slices; slice++)
            {
                var bits = BinaryPrimitives.ReadUInt64BigEndian(data[(Channels * 16 + (slice * Channels + channel) * 8)..]);
                var scale = (int)(bits >> 60);
                for (var i = 0; i < Qoa.InSlice; i++)
                {
                    var distance = Qoa.Distance(scale, (int)(bits >> 57 - 3 * i) & 7);
                    var sample = (short)Math.Clamp(predictor.Next + distance, short.MinValue, short.MaxValue);
                    predictor.Learn(sample, distance);
                    frame[(slice * Qoa.InSlice + i) * Channels + channel] = sample;
                }
            }
        }
    }
}
