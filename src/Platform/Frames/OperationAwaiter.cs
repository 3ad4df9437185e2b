using System.Runtime.CompilerServices;

namespace Platform;

/// <summary>Lets an operation be awaited. Code that awaits a stopped one never goes on.</summary>
public readonly struct OperationAwaiter(Operation operation) : INotifyCompletion
{
    public bool IsCompleted => operation.IsFinished;
    public void OnCompleted(Action continuation) => operation.Finished += continuation;
    public void GetResult() { }
}

public readonly struct OperationAwaiter<T>(Operation<T> operation) : INotifyCompletion
{
    public bool IsCompleted => operation.IsFinished;
    public void OnCompleted(Action continuation) => operation.Finished += continuation;
    public T? GetResult() => operation.Result;
}
