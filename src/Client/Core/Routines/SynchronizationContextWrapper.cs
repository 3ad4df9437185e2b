namespace Game.Core;

/// <summary>Brings work from other threads to the main one.</summary>
public interface ISynchronizationContext
{
    /// <summary>Returns when the callback has run.</summary>
    void Send(SendOrPostCallback callback, object? state);

    /// <summary>Returns at once; the callbacks run in the order in which they were posted.</summary>
    void Post(SendOrPostCallback callback, object? state);
}

public sealed class SynchronizationContextWrapper(SynchronizationContext context) : ISynchronizationContext
{
    public SynchronizationContext Context => context;

    public void Send(SendOrPostCallback callback, object? state) => context.Send(callback, state);
    public void Post(SendOrPostCallback callback, object? state) => context.Post(callback, state);
}
