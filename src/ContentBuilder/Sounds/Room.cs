namespace ContentBuilder.Sounds;

/// <summary>The room in which something sounds: eight echoes that feed each other until they are one soft tail.</summary>
sealed class Room
{
    const int Echoes = 8;
    const double Damping = 0.38;

    static readonly double[] distances = [0.0297, 0.0331, 0.0371, 0.0411, 0.0437, 0.0479, 0.0533, 0.0599];

    /// <summary>Delays that blur what enters, so that no single echo is heard.</summary>
    static readonly double[] blurs = [0.0047, 0.0036, 0.0127, 0.0093];

    readonly float[][] lines, blurred;
    readonly double[] kept = new double[Echoes], dull = new double[Echoes];
    readonly int[] at = new int[Echoes], blurAt = new int[blurs.Length];

    /// <param name="seconds">Until nothing is left of the tail.</param>
    public Room(double seconds)
    {
        var size = Math.Clamp(seconds / 1.4, 0.2, 1.2);
        lines = [.. distances.Select(distance => new float[(int)(distance * size * Synthesiser.Rate)])];
        blurred = [.. blurs.Select(blur => new float[(int)(blur * Math.Min(1, size * 1.5) * Synthesiser.Rate)])];
        for (var i = 0; i < Echoes; i++)
            kept[i] = Math.Pow(10, -3.0 * lines[i].Length / Synthesiser.Rate / seconds);
    }

    public (float Left, float Right) Run(float input)
    {
        for (var i = 0; i < blurred.Length; i++)
        {
            ref var place = ref blurred[i][blurAt[i]];
            var passed = place - 0.6f * input;
            place = input + 0.6f * passed;
            input = passed;
            if (++blurAt[i] == blurred[i].Length)
                blurAt[i] = 0;
        }

        var sum = 0.0;
        for (var i = 0; i < Echoes; i++)
        {
            dull[i] += (lines[i][at[i]] * kept[i] - dull[i]) * (1 - Damping);
            sum += dull[i];
        }
        double left = 0, right = 0;
        for (var i = 0; i < Echoes; i++)
        {
            lines[i][at[i]] = (float)(input + dull[i] - sum * 2 / Echoes);
            if (++at[i] == lines[i].Length)
                at[i] = 0;
            if (i % 2 == 0)
                left += i % 4 == 0 ? dull[i] : -dull[i];
            else
                right += i % 4 == 1 ? dull[i] : -dull[i];
        }
        return ((float)(left * 0.5), (float)(right * 0.5));
    }
}
