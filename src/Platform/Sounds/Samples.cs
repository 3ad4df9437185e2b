namespace Platform;

/// <summary>A recording that is read piece by piece while it plays.</summary>
public abstract class Samples(int channels, int rate, int length)
{
    public int Channels { get; } = channels;

    /// <summary>Samples of each channel in a second, and in all.</summary>
    public int Rate { get; } = rate;
    public int Length { get; } = length;

    /// <summary>The sample that is read next.</summary>
    public int Position { get; set => field = Math.Clamp(value, 0, Length); }

    /// <summary>Fills the space with samples, the channels in turn; one that loops goes on at the beginning. Gives how many there are.</summary>
    public int Read(Span<short> into, bool loops)
    {
        var filled = 0;
        while (into.Length - filled >= Channels && Length > 0 && (loops || Position < Length))
        {
            if (Position == Length)
                Position = 0;
            var next = From(Position);
            var count = Math.Min(Math.Min(next.Length, into.Length - filled) / Channels, Length - Position);
            next[..(count * Channels)].CopyTo(into[filled..]);
            Position += count;
            filled += count * Channels;
        }
        return filled;
    }

    /// <summary>The samples from a position on, as many as are at hand; at least one of each channel.</summary>
    protected abstract ReadOnlySpan<short> From(int position);
}
