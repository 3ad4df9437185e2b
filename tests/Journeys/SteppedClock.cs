namespace Journeys;

/// <summary>The time of a journey, for the device and the server alike: it passes with the frames, however fast they are run.</summary>
sealed class SteppedClock : TimeProvider
{
    /// <summary>A Wednesday morning, far from the end of a day, a week or a month.</summary>
    long ticks = new DateTime(2030, 1, 9, 9, 0, 0, DateTimeKind.Utc).Ticks;

    public DateTime Now => GetUtcNow().UtcDateTime;

    public override DateTimeOffset GetUtcNow() => new(Interlocked.Read(ref ticks), TimeSpan.Zero);

    public void Pass(double seconds) => Interlocked.Add(ref ticks, (long)Math.Round(seconds * TimeSpan.TicksPerSecond));
}
