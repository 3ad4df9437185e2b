namespace Game.Core;

/// <summary>
/// Counts holds, each lasting as long as a lifetime. When the last one ends, the waiting listeners run once, in the order
/// in which they were added. The start-up gate is one: it opens when nothing holds it any more.
/// </summary>
public sealed class KeepReference(Lifetime owner)
{
    readonly List<Action> listeners = [];
    int count;

    /// <summary>Holds until <paramref name="lifetime"/> or the owner's ends; one that has ended already holds nothing.</summary>
    public void Keep(Lifetime lifetime)
    {
        if (owner.IsTerminated || lifetime.IsTerminated)
            return;

        count++;
        Lifetime.Intersection(owner, lifetime).Lifetime.AddAction(Release);
    }

    /// <summary>Holds until the returned definition is terminated.</summary>
    public Lifetime.Definition Keep()
    {
        var hold = Lifetime.Define(Lifetime.Eternal);
        Keep(hold.Lifetime);
        return hold;
    }

    /// <summary>Waits for the next time that the last hold ends, also when nothing is held now.</summary>
    public void AddAction(Action listener)
    {
        if (listeners.Contains(listener))
            throw new ArgumentException(null, nameof(listener));
        listeners.Add(listener);
    }

    /// <summary>Runs and forgets the waiting listeners unless something is still held.</summary>
    public void Fire()
    {
        if (count != 0)
            return;

        // A listener may hold and let go, or add another one.
        var waiting = listeners.ToArray();
        listeners.Clear();
        foreach (var listener in waiting)
            listener();
    }

    void Release()
    {
        count--;
        Fire();
    }
}
