using Platform;

namespace Utils.Threading;

/// <summary>Offered to authors: runs actions on the main thread.</summary>
public interface IDispatcher
{
    void Dispatch(Action action);
}

/// <summary>Offered to authors: runs an action on the main thread and waits for it.</summary>
public interface IDispatcherWait
{
    /// <summary>Returns when the action has run.</summary>
    void DispatchWait(Action action);
}

/// <summary>Offered to authors: runs actions of other threads in its frames; on the main thread they run at once.</summary>
public sealed class EngineDispatcher : Component, IDispatcher, IDispatcherWait, IUpdate
{
    static readonly Lock gate = new();
    static readonly List<(Action Action, ManualResetEventSlim? Done)> actions = [];
    static int mainThread;

    public void Dispatch(Action action) => Add(action, null);

    public void DispatchWait(Action action)
    {
        using var done = new ManualResetEventSlim();
        if (Add(action, done))
            done.Wait();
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

        foreach (var (_, done) in batch)
            done?.Set();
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

        lock (gate)
            actions.Add((action, done));
        return true;
    }
}
