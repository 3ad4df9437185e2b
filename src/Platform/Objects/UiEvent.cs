namespace Platform;

/// <summary>
/// What an interface element reports. Templates wire listeners that belong to the element for good; code adds and removes its own.
/// Wired listeners run first; each runs guarded, and what they change holds from the next time on.
/// </summary>
public class UiEvent<T>
{
    Action<T>[] wired = [], added = [];

    public int WiredCount => wired.Length;

    public bool HasListeners => wired.Length + added.Length > 0;

    /// <summary>For templates: stays when <see cref="Clear"/> is called.</summary>
    public void Wire(Action<T> listener) => wired = [.. wired, listener];

    public void Add(Action<T> listener) => added = [.. added, listener];

    public void Remove(Action<T> listener)
    {
        var at = Array.IndexOf(added, listener);
        if (at >= 0) added = [.. added[..at], .. added[(at + 1)..]];
    }

    /// <summary>Drops the listeners that code has added.</summary>
    public void Clear() => added = [];

    public void Raise(T value)
    {
        var (first, then) = (wired, added);
        foreach (var listener in first) Call(listener, value);
        foreach (var listener in then) Call(listener, value);
    }

    static void Call(Action<T> listener, T value)
    {
        try
        {
            listener(value);
        }
        catch (Exception e)
        {
            Log.Exception(e, listener.Target as PlatformObject);
        }
    }
}

/// <summary>A <see cref="UiEvent{T}"/> that has nothing to tell but that it happened.</summary>
public sealed class UiEvent
{
    readonly UiEvent<Action?> inner = new();
    readonly List<(Action Listener, Action<Action?> Wrapped)> wrappers = [];

    public int WiredCount => inner.WiredCount;

    /// <summary>For templates: stays when <see cref="Clear"/> is called.</summary>
    public void Wire(Action listener) => inner.Wire(_ => listener());

    public void Add(Action listener)
    {
        Action<Action?> wrapped = _ => listener();
        wrappers.Add((listener, wrapped));
        inner.Add(wrapped);
    }

    public void Remove(Action listener)
    {
        var at = wrappers.FindIndex(w => w.Listener == listener);
        if (at < 0) return;

        inner.Remove(wrappers[at].Wrapped);
        wrappers.RemoveAt(at);
    }

    /// <summary>Drops the listeners that code has added.</summary>
    public void Clear()
    {
        wrappers.Clear();
        inner.Clear();
    }

    public void Raise() => inner.Raise(null);
}
