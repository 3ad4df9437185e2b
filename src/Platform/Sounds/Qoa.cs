using System.Buffers.Binary;

namespace Platform;

/// <summary>
/// The QOA format, for music: a fifth of the size of plain samples, and cheap to read while it plays. Slices of 20 samples hold three bits
/// for each: its distance from a prediction out of the four samples before it. Each frame begins with the predictor's state.
/// </summary>
public static class Qoa
{
    public const int InSlice = 20, SlicesInFrame = 256, InFrame = SlicesInFrame * InSlice;

    public static ReadOnlySpan<int> Scales => [1, 7, 21, 45, 84, 138, 211, 304, 421, 562, 731, 928, 1157, 1419, 1715, 2048];

    /// <summary>The eight distances of each scale, in the order of their three bits.</summary>
    public static int Distance(int scale, int code) => distances[scale * 8 + code];

    static readonly int[] distances = MakeDistances();

    static int[] MakeDistances()
    {
        double[] steps = [0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7];
        var made = new int[Scales.Length * steps.Length];
        for (var i = 0; i < made.Length; i++)
            made[i] = (int)Math.Round(Scales[i / steps.Length] * steps[i % steps.Length], MidpointRounding.AwayFromZero);
        return made;
    }

    public static int FrameSize(int channels, int slices) => 8 + channels * (16 + slices * 8);

    /// <summary>Predicts a sample from the last four, and adapts its weights to the error.</summary>
    public struct Predictor
    {
        int last1, last2, last3, last4, weight1, weight2, weight3, weight4;

        public static Predictor New() => new() { weight3 = -(1 << 13), weight4 = 1 << 14 };

        public readonly int Next => (weight1 * last1 + weight2 * last2 + weight3 * last3 + weight4 * last4) >> 13;

        /// <summary>Weights that grow too large would leave their 16 bits; a writer counts the way there as worse.</summary>
        public readonly long Strain
        {
            get
            {
                var strain = (((long)weight1 * weight1 + (long)weight2 * weight2 + (long)weight3 * weight3 + (long)weight4 * weight4) >> 18) - 0x8ff;
                return strain > 0 ? strain * strain : 0;
            }
        }

        public void Learn(int sample, int distance)
        {
            var step = distance >> 4;
            weight1 += last1 < 0 ? -step : step;
            weight2 += last2 < 0 ? -step : step;
            weight3 += last3 < 0 ? -step : step;
            weight4 += last4 < 0 ? -step : step;
            last1 = last2;
            last2 = last3;
            last3 = last4;
            last4 = sample;
        }

        public readonly void Write(Span<byte> into)
        {
            ReadOnlySpan<int> all = [last1, last2, last3, last4, weight1, weight2, weight3, weight4];
            for (var i = 0; i < all.Length; i++)
                BinaryPrimitives.WriteInt16BigEndian(into[(i * 2)..], (short)all[i]);
        }

        public static Predictor Read(ReadOnlySpan<byte> from) => new()
        {
            last1 = At(from, 0), last2 = At(from, 1), last3 = At(from, 2), last4 = At(from, 3),
            weight1 = At(from, 4), weight2 = At(from, 5), weight3 = At(from, 6), weight4 = At(from, 7),
        };

        static int At(ReadOnlySpan<byte> from, int index) => BinaryPrimitives.ReadInt16BigEndian(from[(index * 2)..]);
    }
}
