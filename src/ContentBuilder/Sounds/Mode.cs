namespace ContentBuilder.Sounds;

/// <summary>One of the ways in which a body swings: its pitch beside the lowest one's, how loud it is, and how long it rings.</summary>
readonly record struct Mode(double Ratio, double Loudness, double Ringing)
{
    const int Harmonics = 22;

    /// <summary>Where the string is plucked: partials with a knot there are missing.</summary>
    const double PluckedAt = 0.23;

    public static IReadOnlyList<Mode> Of(Matter matter) => table[matter];

    static readonly Dictionary<Matter, Mode[]> table = new()
    {
        [Matter.String] = [.. Enumerable.Range(1, Harmonics).Select(n =>
            new Mode(n * Math.Sqrt(1 + 0.00015 * n * n), Math.Abs(Math.Sin(n * Math.PI * PluckedAt)) / Math.Pow(n, 1.25), 1 / (1 + 0.16 * (n - 1))))],
        [Matter.Wood] = [new(1, 1, 1), new(3.93, 0.3, 0.33), new(9.4, 0.12, 0.13), new(16.2, 0.05, 0.07)],
        [Matter.Tine] = [new(1, 1, 1), new(2, 0.16, 0.7), new(5.42, 0.2, 0.22), new(8.93, 0.1, 0.1), new(14.7, 0.05, 0.05)],
        [Matter.Glass] = [new(1, 1, 1), new(2.01, 0.12, 0.8), new(2.76, 0.26, 0.5), new(5.4, 0.2, 0.3), new(8.93, 0.09, 0.16)],
        [Matter.Bell] =
        [
            new(0.5, 0.3, 1.3), new(1, 1, 1), new(1.19, 0.4, 0.8), new(1.5, 0.24, 0.7), new(2, 0.55, 0.62),
            new(2.52, 0.22, 0.4), new(3.01, 0.24, 0.32), new(4.17, 0.16, 0.22), new(5.43, 0.1, 0.15),
        ],
        [Matter.Metal] =
        [
            new(1, 1, 1), new(1.47, 0.7, 0.85), new(2.09, 0.75, 0.7), new(2.56, 0.5, 0.6), new(3.39, 0.5, 0.5),
            new(4.08, 0.4, 0.42), new(5.3, 0.34, 0.33), new(6.73, 0.27, 0.25), new(8.2, 0.2, 0.2),
        ],
        [Matter.Stone] =
        [
            new(1, 1, 1), new(1.32, 0.8, 0.8), new(1.87, 0.7, 0.6), new(2.55, 0.6, 0.45),
            new(3.4, 0.45, 0.32), new(4.7, 0.32, 0.22), new(6.3, 0.22, 0.15),
        ],
        [Matter.Skin] =
        [
            new(1, 1, 1), new(1.59, 0.5, 0.6), new(2.14, 0.32, 0.45), new(2.3, 0.24, 0.4),
            new(2.65, 0.2, 0.33), new(2.92, 0.14, 0.28), new(3.5, 0.1, 0.2),
        ],
    };
}
