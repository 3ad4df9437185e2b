namespace Platform;

/// <summary>Something that takes more than one frame. Can be awaited, or waited for in a routine. A failure is a value, not an exception.</summary>
public class Operation
{
    Action? finished;
    bool done, stopped;

    /// <summary>It has finished, failed or was stopped.</summary>
    public bool IsDone => done || IsStopped;

    internal virtual bool IsStopped => stopped;

    /// <summary>Whether the operation has finished or failed; a stopped one never does.</summary>
    internal bool IsFinished => done;

    /// <summary>From 0 to 1.</summary>
    public virtual float Progress { get => IsDone ? 1 : progress; protected set => progress = value; }
    float progress;

    /// <summary>Why it failed; null when it did not, or not yet.</summary>
    public string? Error { get; private set; }

    /// <summary>Raised once, on the main thread. A listener that comes later is called at once; after <see cref="Stop"/> none is.</summary>
    public event Action Finished
    {
        add
        {
            if (!IsDone)
                finished += value;
            else if (done)
                Guard.Run(value);
        }
        remove => finished -= value;
    }

    /// <summary>Stops the operation, which then never calls back.</summary>
    public virtual void Stop()
    {
        if (!done)
        {
            stopped = true;
            finished = null;
        }
    }

    protected void Finish(string? error = null)
    {
        if (IsDone)
            return;

        done = true;
        Error = error;
        var listeners = finished;
        finished = null;
        Guard.Raise(listeners);
    }

    public OperationAwaiter GetAwaiter() => new(this);
}

public class Operation<T> : Operation
{
    /// <summary>The result; the default value when the operation has failed.</summary>
    public T? Result { get; private set; }

    protected void Finish(T result)
    {
        if (!IsDone)
            Result = result;
        base.Finish();
    }

    public new OperationAwaiter<T> GetAwaiter() => new(this);
}
