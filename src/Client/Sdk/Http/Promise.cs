namespace PellucorSDK;

public enum PromiseState { Pending = 0, Resolved = 1, Rejected = 2 }

/// <summary>A result that comes once. A handler that is added later runs at once, or never.</summary>
public interface IPromise
{
    void Done(Action handler);
    void Rejected(Action handler);
}

public interface IPromise<out T> : IPromise
{
    /// <summary>Handlers that take the result run before all that don't.</summary>
    void Done(Action<T> handler);
}

public static class PromiseExtensions
{
    /// <summary>A promise of what is made of this one's result.</summary>
    public static IPromise<TResult> Select<T, TResult>(this IPromise<T> source, Func<T, TResult> convert)
    {
        var converted = new Promise<TResult>();
        source.Done(result => converted.Resolve(convert(result)));
        source.Rejected(converted.Reject);
        return converted;
    }
}

public abstract class PromiseBase : IPromise
{
    Action? resolveHandlers, rejectHandlers;

    public PromiseState State { get; private set; }

    public void Done(Action handler)
    {
        if (State == PromiseState.Pending)
            resolveHandlers += handler;
        else if (State == PromiseState.Resolved)
            handler();
    }

    public void Rejected(Action handler)
    {
        if (State == PromiseState.Pending)
            rejectHandlers += handler;
        else if (State == PromiseState.Rejected)
            handler();
    }

    public void Reject()
    {
        if (State != PromiseState.Pending)
            return;

        State = PromiseState.Rejected;
        rejectHandlers?.Invoke();
        ClearHandlers();
    }

    public virtual void ClearHandlers() => resolveHandlers = rejectHandlers = null;

    /// <param name="first">Runs before the handlers without an argument.</param>
    private protected void SetResolved(Action? first)
    {
        if (State != PromiseState.Pending)
            return;

        State = PromiseState.Resolved;
        first?.Invoke();
        resolveHandlers?.Invoke();
        ClearHandlers();
    }
}

public class Promise : PromiseBase
{
    public void Resolve() => SetResolved(null);
}

public class Promise<T> : PromiseBase, IPromise<T>
{
    Action<T>? typedHandlers;
    T result = default!;

    public void Done(Action<T> handler)
    {
        if (State == PromiseState.Pending)
            typedHandlers += handler;
        else if (State == PromiseState.Resolved)
            handler(result);
    }

    public void Resolve(T value) => SetResolved(() =>
    {
        result = value;
        typedHandlers?.Invoke(value);
    });

    public override void ClearHandlers()
    {
        base.ClearHandlers();
        typedHandlers = null;
    }
}
