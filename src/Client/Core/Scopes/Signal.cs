namespace Game.Core;

/// <summary>A signal as its listeners see it: they can subscribe to it, but not fire it.</summary>
public interface ISignalSubsribe
{
    /// <summary>
    /// Calls <paramref name="handler"/> at each firing until <paramref name="lifetime"/> ends. False when the signal has
    /// ended. The same handler object cannot be subscribed twice; note that the compiler makes only one object for a lambda
    /// that captures nothing.
    /// </summary>
    bool Subscribe(Lifetime lifetime, Action handler);
}

/// <inheritdoc cref="ISignalSubsribe"/>
public interface ISignalSubsribe<out T1>
{
    /// <inheritdoc cref="ISignalSubsribe.Subscribe"/>
    bool Subscribe(Lifetime lifetime, Action<T1> handler);
}

/// <inheritdoc cref="ISignalSubsribe"/>
public interface ISignalSubsribe<out T1, out T2>
{
    /// <inheritdoc cref="ISignalSubsribe.Subscribe"/>
    bool Subscribe(Lifetime lifetime, Action<T1, T2> handler);
}

/// <summary>
/// The client's own kind of event. A firing calls the handlers that were subscribed when it began, in the order of their
/// subscription; handlers may subscribe, end lifetimes and fire again meanwhile. A failing handler stops the firing.
/// </summary>
public class Signal : ISignalSubsribe
{
    readonly SignalHandlers<Action> handlers;

    public Signal(Lifetime lifetime) => handlers = new(lifetime ?? throw new ArgumentNullException("Lifetime"));

    public virtual bool Subscribe(Lifetime lifetime, Action handler) => handlers.Subscribe(lifetime, handler);

    public void Fire()
    {
        var snapshot = handlers.Snapshot();
        foreach (var handler in snapshot)
            handler();
        ListPool.Push(snapshot);
    }
}

/// <inheritdoc cref="Signal"/>
public class Signal<T1> : ISignalSubsribe<T1>
{
    readonly SignalHandlers<Action<T1>> handlers;

    public Signal(Lifetime lifetime) => handlers = new(lifetime ?? throw new ArgumentNullException(nameof(lifetime)));

    public virtual bool Subscribe(Lifetime lifetime, Action<T1> handler) => handlers.Subscribe(lifetime, handler);

    public void Fire(T1 value)
    {
        var snapshot = handlers.Snapshot();
        foreach (var handler in snapshot)
            handler(value);
        ListPool.Push(snapshot);
    }
}

/// <inheritdoc cref="Signal"/>
public class Signal<T1, T2> : ISignalSubsribe<T1, T2>
{
    readonly SignalHandlers<Action<T1, T2>> handlers;

    public Signal(Lifetime lifetime) => handlers = new(lifetime ?? throw new ArgumentNullException(nameof(lifetime)));

    public virtual bool Subscribe(Lifetime lifetime, Action<T1, T2> handler) => handlers.Subscribe(lifetime, handler);

    public void Fire(T1 value, T2 value2)
    {
        var snapshot = handlers.Snapshot();
        foreach (var handler in snapshot)
            handler(value, value2);
        ListPool.Push(snapshot);
    }
}

/// <summary>The handlers of one signal. They are compared by object, not by what they call.</summary>
sealed class SignalHandlers<T> where T : Delegate
{
    readonly Lifetime owner;
    readonly Lock gate = new();
    readonly List<T> handlers = new(1);

    public SignalHandlers(Lifetime owner)
    {
        this.owner = owner;
        owner.AddAction(Clear);
    }

    public bool Subscribe(Lifetime lifetime, T handler)
    {
        if (owner.IsTerminated)
            return false;
        if (lifetime.IsTerminated)
            return true;

        lock (gate)
        {
            if (IndexOf(handler) >= 0)
                throw new InvalidOperationException($"The handler “{handler}” is already sinking the signal.");
            handlers.Add(handler);
        }

        lifetime.AddAction(() => Remove(handler));
        return true;
    }

    public List<T> Snapshot()
    {
        lock (gate)
            return ListPool.Pop(handlers);
    }

    void Remove(T handler)
    {
        lock (gate)
        {
            var index = IndexOf(handler);
            if (index >= 0)
                handlers.RemoveAt(index);
        }
    }

    void Clear()
    {
        lock (gate)
            handlers.Clear();
    }

    int IndexOf(T handler)
    {
        for (var i = 0; i < handlers.Count; i++)
            if (ReferenceEquals(handlers[i], handler))
                return i;

        return -1;
    }
}
