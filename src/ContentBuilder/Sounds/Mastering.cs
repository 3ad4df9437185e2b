namespace ContentBuilder.Sounds;

/// <summary>Brings a sound to the loudness of its library, and tells what would still disturb a listener.</summary>
static class Mastering
{
    /// <summary>
    /// In decibels, where 0 is the loudest that a file can hold: no peak may be above the first, and the limiter keeps all of them below a ceiling.
    /// That of short sounds is lower, since many of them play at once.
    /// </summary>
    const double Highest = -1, Ceiling = -2, ShortCeiling = -4;

    /// <summary>How far a sound may be from its library's loudness, in decibels.</summary>
    const double Tolerance = 1.5;

    /// <summary>The ear takes a short sound by its loudest moment of this length, in seconds.</summary>
    const double Moment = 0.1;

    const double ShortestSong = 60;

    public static void Level(float[][] channels, double loudness, bool isSong)
    {
        var now = Measure(channels, isSong);
        if (now == 0 || double.IsNaN(now))
            return;

        foreach (var channel in channels)
            Synthesiser.Scale(channel, Synthesiser.Decibels(loudness) / now);
        Limiter.Run(channels, Synthesiser.Decibels(isSong ? Ceiling : ShortCeiling), loops: isSong);
    }

    public static IEnumerable<string> Check(float[][] channels, double loudness, bool isSong)
    {
        var now = Loudness.InDecibels(Measure(channels, isSong));
        var peak = Loudness.InDecibels(channels.Max(channel => channel.Max(Math.Abs)));
        if (!double.IsFinite(now) || now < -60)
        {
            yield return "can't be heard";
            yield break;
        }
        if (peak > Highest)
            yield return FormattableString.Invariant($"has peaks of {peak:0.0} dB, above {Highest}");
        if (Math.Abs(now - loudness) > Tolerance)
            yield return FormattableString.Invariant($"is {Math.Abs(now - loudness):0.0} dB {(now < loudness ? "softer" : "louder")} than its library; ")
                + "let it last longer, or give it less of a spike at its start";
        if (!isSong)
            yield break;

        var seconds = (double)channels[0].Length / Synthesiser.Rate;
        if (seconds < ShortestSong)
            yield return $"repeats after {seconds:0} s; a song takes {ShortestSong:0} at least";
        if (channels.Any(ClicksAtSeam))
            yield return "clicks where its end meets its beginning";
    }

    static double Measure(float[][] channels, bool isSong) => isSong ? Loudness.Lasting(channels) : Loudness.Loudest(Moment, channels);

    /// <summary>A click is a bend that is much sharper than all others around it.</summary>
    static bool ClicksAtSeam(float[] channel)
    {
        const int around = Synthesiser.Rate / 50;
        var usual = 0.0;
        for (var i = -around; i < around; i++)
            if (i is < -2 or > 1)
                usual = Math.Max(usual, Bend(i));
        return Math.Max(Bend(-1), Bend(0)) > usual * 2 + 0.002;

        double Bend(int i) => Math.Abs(At(i - 1) - 2 * At(i) + At(i + 1));
        float At(int i) => channel[(i + channel.Length) % channel.Length];
    }
}
