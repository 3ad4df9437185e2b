using System.Buffers.Binary;
using Platform;

namespace ContentBuilder.Sounds;

/// <summary>A WAV file of one channel with 16 bits, for short sounds.</summary>
static class WaveFile
{
    const int Header = 44;

    public static byte[] Write(float[] sound)
    {
        var file = new byte[Header + sound.Length * 2];
        var head = file.AsSpan();
        "RIFF"u8.CopyTo(head);
        BinaryPrimitives.WriteInt32LittleEndian(head[4..], file.Length - 8);
        "WAVEfmt "u8.CopyTo(head[8..]);
        BinaryPrimitives.WriteInt32LittleEndian(head[16..], 16);
        BinaryPrimitives.WriteInt16LittleEndian(head[20..], 1);
        BinaryPrimitives.WriteInt16LittleEndian(head[22..], 1);
        BinaryPrimitives.WriteInt32LittleEndian(head[24..], Synthesiser.Rate);
        BinaryPrimitives.WriteInt32LittleEndian(head[28..], Synthesiser.Rate * 2);
        BinaryPrimitives.WriteInt16LittleEndian(head[32..], 2);
        BinaryPrimitives.WriteInt16LittleEndian(head[34..], 16);
        "data"u8.CopyTo(head[36..]);
        BinaryPrimitives.WriteInt32LittleEndian(head[40..], sound.Length * 2);
        for (var i = 0; i < sound.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(head[(Header + i * 2)..], Sample(sound[i]));
        return file;
    }

    public static short Sample(float value) => (short)Math.Clamp(MathF.Round(value * 32767), short.MinValue, short.MaxValue);
}

/// <summary>Writes music in the QOA format.</summary>
static class QoaFile
{
    /// <summary>Which three bits stand for a distance of -8 to 8 scales.</summary>
    static readonly int[] nearest = [7, 7, 7, 5, 5, 3, 3, 1, 0, 0, 2, 2, 4, 4, 6, 6, 6];

    /// <summary>Also changes the channels to what the file will sound like, since the format loses a little.</summary>
    public static byte[] Write(float[][] channels)
    {
        var length = channels[0].Length;
        var predictors = channels.Select(_ => Qoa.Predictor.New()).ToArray();
        var usual = new int[channels.Length];
        using var file = new MemoryStream();
        var head = new byte[16];
        "qoaf"u8.CopyTo(head);
        BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(4), length);
        file.Write(head, 0, 8);
        for (var start = 0; start < length; start += Qoa.InFrame)
        {
            var samples = Math.Min(Qoa.InFrame, length - start);
            var slices = (samples + Qoa.InSlice - 1) / Qoa.InSlice;
            BinaryPrimitives.WriteInt32BigEndian(head, channels.Length << 24 | Synthesiser.Rate);
            BinaryPrimitives.WriteInt16BigEndian(head.AsSpan(4), (short)samples);
            BinaryPrimitives.WriteInt16BigEndian(head.AsSpan(6), (short)Qoa.FrameSize(channels.Length, slices));
            file.Write(head, 0, 8);
            foreach (var predictor in predictors)
            {
                predictor.Write(head);
                file.Write(head);
            }
            for (var slice = 0; slice < slices; slice++)
                for (var channel = 0; channel < channels.Length; channel++)
                {
                    var part = channels[channel].AsSpan(start + slice * Qoa.InSlice, Math.Min(Qoa.InSlice, samples - slice * Qoa.InSlice));
                    BinaryPrimitives.WriteUInt64BigEndian(head, Slice(part, ref predictors[channel], ref usual[channel]));
                    file.Write(head, 0, 8);
                }
        }
        return file.ToArray();
    }

    /// <summary>Tries all scales and keeps the one that comes nearest.</summary>
    static ulong Slice(Span<float> samples, ref Qoa.Predictor predictor, ref int usual)
    {
        Span<short> wanted = stackalloc short[samples.Length], made = stackalloc short[samples.Length], best = stackalloc short[samples.Length];
        for (var i = 0; i < samples.Length; i++)
            wanted[i] = WaveFile.Sample(samples[i]);

        var (least, bits, scaleOfBest, next) = (long.MaxValue, 0UL, 0, predictor);
        for (var turn = 0; turn < Qoa.Scales.Length; turn++)
        {
            var scale = (usual + turn) % Qoa.Scales.Length;
            var trial = predictor;
            var slice = (ulong)scale;
            var error = 0L;
            for (var i = 0; i < wanted.Length && error < least; i++)
            {
                var predicted = trial.Next;
                var steps = Math.Clamp((int)MathF.Round((float)(wanted[i] - predicted) / Qoa.Scales[scale]), -8, 8);
                var code = nearest[steps + 8];
                var distance = Qoa.Distance(scale, code);
                made[i] = (short)Math.Clamp(predicted + distance, short.MinValue, short.MaxValue);
                long miss = wanted[i] - made[i];
                error += miss * miss;
                trial.Learn(made[i], distance);
                slice = slice << 3 | (uint)code;
            }
            error += trial.Strain;
            if (error >= least)
                continue;

            least = error;
            bits = slice << 3 * (Qoa.InSlice - wanted.Length);
            scaleOfBest = scale;
            next = trial;
            made.CopyTo(best);
        }
        predictor = next;
        usual = scaleOfBest;
        for (var i = 0; i < samples.Length; i++)
            samples[i] = best[i] / 32767f;
        return bits;
    }
}
