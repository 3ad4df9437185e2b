namespace ContentBuilder.Sounds;

/// <summary>Turns down the moments that would be too loud, shortly before they come, so that nothing is cut off.</summary>
static class Limiter
{
    const int Reach = 160;

    /// <param name="loops">The end leads into the beginning.</param>
    public static void Run(float[][] channels, double ceiling, bool loops)
    {
        var length = channels[0].Length;
        var gain = new float[length];
        Array.Fill(gain, 1);
        var isNeeded = false;
        for (var i = 0; i < length; i++)
        {
            var peak = 0f;
            foreach (var channel in channels)
                peak = Math.Max(peak, Math.Abs(channel[i]));
            if (peak <= ceiling)
                continue;

            isNeeded = true;
            var needed = (float)(ceiling / peak);
            for (var near = i - Reach; near <= i + Reach; near++)
                if (Inside(near) is >= 0 and var place)
                    gain[place] = Math.Min(gain[place], needed);
        }
        if (!isNeeded)
            return;

        // The mean over the same reach is smooth, and nowhere above what its middle needs.
        double sum = 0;
        for (var near = -Reach; near <= Reach; near++)
            sum += GainAt(near);
        for (var i = 0; i < length; i++)
        {
            var now = (float)(sum / (2 * Reach + 1));
            foreach (var channel in channels)
                channel[i] *= now;
            sum += GainAt(i + Reach + 1) - GainAt(i - Reach);
        }

        int Inside(int place) => loops ? (place + length) % length : place < length ? place : -1;
        float GainAt(int place) => Inside(place) is >= 0 and var inside ? gain[inside] : 1;
    }
}
