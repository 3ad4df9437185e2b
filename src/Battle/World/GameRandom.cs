namespace Kalvo.Engine.Game;

/// <summary>
/// The only source of chance in a battle: the same seed gives the same draws on every machine. Every operation takes exactly
/// one draw, even if its bounds allow only one result; one that fails takes none. Between float bounds the steps are a thousandth.
/// </summary>
public sealed class GameRandom(int randomSeed)
{
    /// <summary>Grows by a fixed step with every draw, so it also tells how many there were.</summary>
    ulong state = (uint)randomSeed;

    internal ulong State => state;

    public int Next() => Below(int.MaxValue);

    public int Next(int max)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(max);
        return Below(max);
    }

    public float Next(float max) => Next((int)(max * 1000f)) / 1000f;

    public int Next(int min, int max)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(min, max);
        return (int)(min + Below((uint)((long)max - min)));
    }

    public float Next(float min, float max) => Next((int)(min * 1000f), (int)(max * 1000f)) / 1000f;

    /// <summary>From 0 to 1, both included.</summary>
    public float NextFloat() => (float)((Draw() >> 11) * (1.0 / (1UL << 53)));

    /// <param name="percent">the chance as a fraction: 0.25 is one in four</param>
    public bool NextBool(float percent) => NextFloat() <= percent;

    int Below(int max) => (int)Below((uint)max);

    long Below(uint max) => (long)Math.BigMul(Draw(), max, out _);

    /// <summary>SplitMix64: a counter whose bits are mixed.</summary>
    ulong Draw()
    {
        state += 0x9E3779B97F4A7C15;
        var mixed = (state ^ (state >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return mixed ^ (mixed >> 31);
    }
}
