using System.Runtime.CompilerServices;

namespace Platform;

/// <summary>Something that takes more than one frame. Can be awaited, or waited for in a routine. A failure is a value, not an exception.</summary>
public class Operation
{
    Action? finished;
    bool done, stopped;

    public virtual bool IsDone => done;

    /// <summary>From 0 to 1.</summary>
    public virtual float Progress { get => done ? 1 : progress; protected set => progress = value; }
    float progress;

    /// <summary>Why it failed; null when it did not, or not yet.</summary>
    public string? Error { get; private set; }

    /// <summary>Raised once, on the main thread. A listener that comes later is called at once; after <see cref="Stop"/> none is.</summary>
    public event Action Finished
    {
        add
        {
            if (!IsDone) finished += value;
            else if (!stopped) Guard.Run(value);
        }
        remove => finished -= value;
    }

    /// <summary>Ends it; it never calls back.</summary>
    public virtual void Stop()
    {
        if (done) return;

        (done, stopped, finished) = (true, true, null);
    }

    protected void Finish(string? error = null)
    {
        if (done) return;

        (done, Error) = (true, error);
        var listeners = finished;
        finished = null;
        Guard.Raise(listeners);
    }

    public OperationAwaiter GetAwaiter() => new(this);
}

public class Operation<T> : Operation
{
    /// <summary>What came of it; the default when it failed.</summary>
    public T? Result { get; private set; }

    protected void Finish(T result)
    {
        if (!IsDone) Result = result;
        base.Finish();
    }

    public new OperationAwaiter<T> GetAwaiter() => new(this);
}

/// <summary>An operation that whoever made it finishes by hand.</summary>
public sealed class Promise<T> : Operation<T>
{
    public void Keep(T result) => Finish(result);

    public void Break(string error) => Finish(error: error);

    public void Report(float progress) => Progress = progress;
}

public readonly struct OperationAwaiter(Operation operation) : INotifyCompletion
{
    public bool IsCompleted => operation.IsDone;
    public void OnCompleted(Action continuation) => operation.Finished += continuation;
    public void GetResult() { }
}

public readonly struct OperationAwaiter<T>(Operation<T> operation) : INotifyCompletion
{
    public bool IsCompleted => operation.IsDone;
    public void OnCompleted(Action continuation) => operation.Finished += continuation;
    public T? GetResult() => operation.Result;
}
