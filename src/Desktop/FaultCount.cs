using Platform;

namespace Desktop;

/// <summary>Counts the errors that are logged from now on, on any thread.</summary>
sealed class FaultCount
{
    int count;

    public FaultCount() => Log.Written += (_, _, type) =>
    {
        if (type is LogType.Error or LogType.Exception or LogType.Assert)
            Interlocked.Increment(ref count);
    };

    public bool HasAny => count > 0;
}
