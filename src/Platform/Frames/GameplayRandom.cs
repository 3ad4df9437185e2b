namespace Platform;

/// <summary>
/// The random numbers that decide what a player gets: rooms, offers, prizes, the seed of a battle. With <see cref="Options.Seed"/> they are the
/// same in every run. For the main thread only; code that only varies a look uses <see cref="Random.Shared"/>.
/// </summary>
public static class GameplayRandom
{
    public static Random Current { get; private set; } = new();

    internal static void Reset(int? seed) => Current = seed is { } given ? new(given) : new();
}
