namespace Platform;

/// <summary>Brings actions from any thread to the start of the next frame, in the order they came.</summary>
sealed class MainThread : SynchronizationContext
{
    readonly int thread = Environment.CurrentManagedThreadId;
    readonly Lock gate = new();
    List<(SendOrPostCallback Call, object? State)> waiting = [], running = [];

    /// <summary>Another thread has posted something since the last frame began.</summary>
    public bool HasNews { get; private set; }

    public override void Post(SendOrPostCallback call, object? state)
    {
        lock (gate)
        {
            waiting.Add((call, state));
            HasNews |= Environment.CurrentManagedThreadId != thread;
        }
    }

    public void Post(Action action) => Post(static a => ((Action)a!)(), action);

    /// <summary>Returns when the call has run; an exception in it is thrown here.</summary>
    public override void Send(SendOrPostCallback call, object? state)
    {
        if (Environment.CurrentManagedThreadId == thread)
        {
            call(state);
            return;
        }

        using var done = new ManualResetEventSlim();
        Exception? failure = null;
        Post(s =>
        {
            try
            {
                call(s);
            }
            catch (Exception e)
            {
                failure = e;
            }

            done.Set();
        }, state);
        done.Wait();
        if (failure != null)
            throw new InvalidOperationException("The call on the main thread failed: " + failure.Message, failure);
    }

    public override SynchronizationContext CreateCopy() => this;

    public void RunWaiting()
    {
        lock (gate)
        {
            (waiting, running) = (running, waiting);
            HasNews = false;
        }

        foreach (var posted in running)
            Guard.Run(static posted => posted.Call(posted.State), posted);
        running.Clear();
    }
}
