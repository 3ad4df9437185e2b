namespace Platform;

/// <summary>
/// What an interface element reports. Templates wire listeners that belong to the element for good; code adds and removes its own.
/// Wired listeners run first; each runs guarded. Changes that they make to the listeners hold from the next time on.
/// </summary>
public abstract class Listeners<TListener> where TListener : Delegate
{
    /// <summary>The wired ones, then the added ones. Never changed, only replaced.</summary>
    private protected TListener[] All = [];

    public int WiredCount { get; private set; }

    public bool HasListeners => All.Length > 0;

    /// <summary>For templates: stays when <see cref="Clear"/> is called.</summary>
    public void Wire(TListener listener)
    {
        All = [.. All[..WiredCount], listener, .. All[WiredCount..]];
        WiredCount++;
    }

    public void Add(TListener listener) => All = [.. All, listener];

    public void Remove(TListener listener)
    {
        var at = Array.IndexOf(All, listener, WiredCount);
        if (at >= 0)
            All = [.. All[..at], .. All[(at + 1)..]];
    }

    /// <summary>Drops the listeners that code has added.</summary>
    public void Clear() => All = All[..WiredCount];
}

/// <summary>Reports a value.</summary>
public class UiEvent<T> : Listeners<Action<T>>
{
    public void Raise(T value)
    {
        foreach (var listener in All)
            Guard.Run(listener, value);
    }
}

/// <summary>Has nothing to tell but that it happened.</summary>
public sealed class UiEvent : Listeners<Action>
{
    public void Raise()
    {
        foreach (var listener in All)
            Guard.Run(listener);
    }
}
