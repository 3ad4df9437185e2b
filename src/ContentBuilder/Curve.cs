namespace ContentBuilder;

/// <summary>Growth by a share. It counts in decimals: 200 grown by 5.5 % is 211, where binary numbers give 210.999… and lose a point.</summary>
static class Curve
{
    public static decimal Grow(double start, double share, int steps)
    {
        var value = (decimal)start;
        for (var i = 0; i < steps && value < int.MaxValue; i++)
            value *= 1 + (decimal)share;
        return Math.Min(value, int.MaxValue);
    }

    /// <summary>A share of a value, cut to a whole number.</summary>
    public static int Part(double share, int of) => (int)((decimal)share * of);

    /// <summary>Prices end in a zero.</summary>
    public static int ToTens(decimal price) => (int)Math.Round(price / 10, MidpointRounding.AwayFromZero) * 10;
}
