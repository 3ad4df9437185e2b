using System.Collections.Concurrent;

namespace ContentBuilder.Sounds;

/// <summary>One swing of a wave, put together of as many harmonics as the pitch allows.</summary>
static class WaveTable
{
    const int Size = 2048, MostHarmonics = 64;

    static readonly ConcurrentDictionary<(Wave, int), float[]> tables = new();

    public static float[] Of(Wave wave, int harmonics) => tables.GetOrAdd((wave, Math.Clamp(harmonics, 1, MostHarmonics)), key => Make(key.Item1, key.Item2));

    public static float At(float[] table, double phase)
    {
        var at = phase * Size;
        var index = (int)at;
        return table[index] + (float)(at - index) * (table[index + 1] - table[index]);
    }

    static float[] Make(Wave wave, int harmonics)
    {
        var table = new float[Size + 1];
        for (var n = 1; n <= harmonics; n++)
        {
            var loudness = Harmonic(wave, n);
            if (loudness == 0)
                continue;

            // A saw whose harmonics all begin together has a sharp tooth that only costs loudness; the ear doesn't mind when they begin.
            var start = wave == Wave.Saw ? 0.4 * n * n : 0;
            for (var i = 0; i <= Size; i++)
                table[i] += (float)(loudness * Math.Sin(2 * Math.PI * n * i / Size + start));
        }
        return table;
    }

    static double Harmonic(Wave wave, int n) => wave switch
    {
        Wave.Sine => n == 1 ? 1 : 0,
        Wave.Warm => 1 / Math.Pow(n, 2),
        Wave.Triangle => n % 2 == 0 ? 0 : (n % 4 == 1 ? 1 : -1) / Math.Pow(n, 2),
        Wave.Reed => (n % 2 == 0 ? 0.25 : 1) / Math.Pow(n, 1.3),
        Wave.Square => n % 2 == 0 ? 0 : 1.0 / n,
        _ => 1.0 / n,
    };
}
