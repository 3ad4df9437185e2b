namespace Platform;

/// <summary>
/// The components that take part in one phase of the frame. A component enlists when it is enabled and drops out, without a search,
/// when the phase next comes by it and finds it disabled. What enlists during the phase joins from the next one.
/// </summary>
sealed class PhaseList<T>(int number, Action<T> call) where T : class
{
    readonly int bit = 1 << number;
    readonly List<(Component Owner, T Target)> entries = [];

    public void Add(Component owner, T target)
    {
        if ((owner.Phases & bit) != 0)
            return;

        owner.Phases |= bit;
        entries.Add((owner, target));
    }

    public void Run()
    {
        var (count, kept) = (entries.Count, 0);
        for (var i = 0; i < count; i++)
        {
            var entry = entries[i];
            if (!entry.Owner.Running || entry.Owner.Gone)
            {
                entry.Owner.Phases &= ~bit;
                continue;
            }

            if (kept != i)
                entries[kept] = entry;
            kept++;
            Guard.Run(call, entry.Target, entry.Owner);
        }

        if (kept < count)
            entries.RemoveRange(kept, count - kept);
    }

    public void Clear()
    {
        foreach (var (owner, _) in entries)
            owner.Phases &= ~bit;
        entries.Clear();
    }
}
