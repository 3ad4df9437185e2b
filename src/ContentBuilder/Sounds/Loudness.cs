namespace ContentBuilder.Sounds;

/// <summary>How loud something is to the ear, as a factor; <see cref="InDecibels"/> gives the figure that authors write.</summary>
static class Loudness
{
    public static double InDecibels(double loudness) => loudness > 0 ? 20 * Math.Log10(loudness) : double.NegativeInfinity;

    /// <summary>The loudest moment of that length in seconds, all channels together.</summary>
    public static double Loudest(double seconds, params float[][] channels)
    {
        var power = Power(channels);
        var window = (int)(seconds * Synthesiser.Rate);
        double sum = 0, most = 0;
        for (var i = 0; i < power.Length; i++)
        {
            sum += power[i] - (i >= window ? power[i - window] : 0);
            most = Math.Max(most, sum);
        }
        return Math.Sqrt(most / window);
    }

    /// <summary>The loudness of a whole piece, its pauses left out.</summary>
    public static double Lasting(params float[][] channels)
    {
        const double quiet = 1e-7;
        var window = (int)(0.4 * Synthesiser.Rate);
        var moments = Power(channels).Chunk(window).Where(chunk => chunk.Length == window)
            .Select(chunk => chunk.Average()).Where(power => power > quiet).ToList();
        if (moments.Count == 0)
            return 0;

        var average = moments.Average();
        return Math.Sqrt(moments.Where(power => power > average / 10).Average());
    }

    static double[] Power(float[][] channels)
    {
        var power = new double[channels[0].Length];
        foreach (var channel in channels)
        {
            var ear = new EarFilter();
            for (var i = 0; i < power.Length; i++)
            {
                var heard = ear.Run(channel[i]);
                power[i] += heard * heard / channels.Length;
            }
        }
        return power;
    }
}
