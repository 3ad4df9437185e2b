namespace Utils.Threading;

/// <summary>Offered to authors: the result of work on another thread.</summary>
public interface IThreadPoolResult
{
    bool IsCompleted { get; }
    Exception? Error { get; }

    /// <summary>A callback replaces an earlier one of its kind; one that is given after the end is never called.</summary>
    void Then(Action? onSuccess, Action<Exception>? onFail = null);
}

/// <summary>Offered to authors: the result of work on another thread.</summary>
public interface IThreadPoolResult<out T> : IThreadPoolResult
{
    /// <summary>Throws what the work has thrown.</summary>
    T Result { get; }

    /// <inheritdoc cref="IThreadPoolResult.Then"/>
    void Then(Action<T> onSuccess, Action<Exception>? onFail = null);
}

/// <summary>Offered to authors: the result of work on another thread.</summary>
public class ThreadPoolResult : IThreadPoolResult
{
    Action? onSuccess;
    Action<Exception>? onFail;

    public bool IsCompleted { get; private set; }
    public Exception? Error { get; set; }

    public void Then(Action? onSuccess, Action<Exception>? onFail = null)
    {
        if (IsCompleted)
            return;

        this.onSuccess = onSuccess ?? this.onSuccess;
        this.onFail = onFail ?? this.onFail;
    }

    public void Resolve()
    {
        if (IsCompleted)
            return;

        IsCompleted = true;
        if (Error != null)
            onFail?.Invoke(Error);
        else
            onSuccess?.Invoke();
        onSuccess = null;
        onFail = null;
    }

    public void Resolve(Exception error)
    {
        Error = error;
        Resolve();
    }
}

/// <summary>Offered to authors: the result of work on another thread.</summary>
public sealed class ThreadPoolResult<T> : ThreadPoolResult, IThreadPoolResult<T>
{
    T? data;
    Action<T>? onValue;

    public T Result => Error != null ? throw Error : data!;

    public void Then(Action<T> onSuccess, Action<Exception>? onFail = null)
    {
        if (IsCompleted)
            return;

        onValue = onSuccess;
        base.Then(null, onFail);
    }

    public void Resolve(T value)
    {
        if (IsCompleted)
            return;

        data = value;
        Resolve();
        onValue?.Invoke(value);
    }
}
