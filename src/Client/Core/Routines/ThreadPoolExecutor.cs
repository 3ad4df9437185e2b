using Platform;

namespace Utils.Threading;

/// <summary>Runs actions on the main thread.</summary>
public interface IDispatcher
{
    void Dispatch(Action action);
}

public interface IDispatcherWait
{
    /// <summary>Returns when the action has run.</summary>
    void DispatchWait(Action action);
}

/// <summary>Runs actions of other threads in its frames; on the main thread they run at once.</summary>
public sealed class EngineDispatcher : Component, IDispatcher, IDispatcherWait, IUpdate
{
    static readonly Lock gate = new();
    static readonly List<(Action Action, ManualResetEventSlim? Done)> actions = [];
    static int mainThread;

    public void Dispatch(Action action) => Add(action, null);

    public void DispatchWait(Action action)
    {
        using var done = new ManualResetEventSlim();
        if (Add(action, done)) done.Wait();
    }

    public void Update()
    {
        (Action Action, ManualResetEventSlim? Done)[] batch;
        lock (gate)
        {
            batch = [.. actions];
            actions.Clear();
        }

        foreach (var (action, _) in batch)
        {
            try
            {
                action();
            }
            catch (Exception e)
            {
                Log.Exception(e, this);
            }
        }

        foreach (var (_, done) in batch) done?.Set();
    }

    protected override void OnWake()
    {
        mainThread = Environment.CurrentManagedThreadId;
        Object.Survive();
    }

    /// <summary>False when the action has run already.</summary>
    static bool Add(Action action, ManualResetEventSlim? done)
    {
        if (Environment.CurrentManagedThreadId == mainThread)
        {
            action();
            return false;
        }

        lock (gate) actions.Add((action, done));
        return true;
    }
}

/// <summary>What comes of work on another thread. Callbacks given after the end are never called.</summary>
public class ThreadPoolResult
{
    Action? onSuccess;
    Action<Exception>? onFail;

    public bool IsCompleted { get; private set; }
    public Exception? Error { get; set; }

    public void Then(Action? onSuccess, Action<Exception>? onFail = null)
    {
        if (IsCompleted) return;

        this.onSuccess = onSuccess ?? this.onSuccess;
        this.onFail = onFail ?? this.onFail;
    }

    public void Resolve()
    {
        if (IsCompleted) return;

        IsCompleted = true;
        if (Error != null) onFail?.Invoke(Error);
        else onSuccess?.Invoke();
        (onSuccess, onFail) = (null, null);
    }

    public void Resolve(Exception error)
    {
        Error = error;
        Resolve();
    }
}

/// <inheritdoc/>
public sealed class ThreadPoolResult<T> : ThreadPoolResult
{
    T? data;

    /// <summary>Throws what the work has thrown.</summary>
    public T Result => Error != null ? throw Error : data!;

    public void Then(Action<T> onSuccess, Action<Exception>? onFail = null) => Then(() => onSuccess(data!), onFail);

    public void Resolve(T value)
    {
        if (!IsCompleted) data = value;
        Resolve();
    }
}

/// <summary>Works on other threads and brings the results back through a dispatcher.</summary>
public sealed class ThreadPoolExecutor(IDispatcher dispatcher)
{
    public ThreadPoolResult QueueUserWorkItem(Action action) => QueueUserWorkItem(() =>
    {
        action();
        return true;
    });

    public ThreadPoolResult<T> QueueUserWorkItem<T>(Func<T> function)
    {
        var result = new ThreadPoolResult<T>();
        ThreadPool.QueueUserWorkItem(_ =>
        {
            try
            {
                var value = function();
                dispatcher.Dispatch(() => result.Resolve(value));
            }
            catch (Exception e)
            {
                dispatcher.Dispatch(() => result.Resolve(e));
            }
        });
        return result;
    }
}
