namespace Platform;

/// <summary>
/// Counts work on other threads whose result a later frame expects. Code that steps the loop by hand waits for it, so that it takes one frame on any
/// machine.
/// </summary>
public sealed class BackgroundWork : IDisposable
{
    static int running;

    BackgroundWork() => Interlocked.Increment(ref running);

    public static bool IsRunning => Volatile.Read(ref running) > 0;

    /// <summary>Begin it on the main thread; dispose of it, once, when the result has been posted.</summary>
    public static BackgroundWork Begin() => new();

    public void Dispose() => Interlocked.Decrement(ref running);
}
