namespace Platform;

/// <summary>Runs the game's callbacks. When one throws, the exception is logged, and the next callback still runs.</summary>
public static class Guard
{
    public static void Run(Action action, PlatformObject? about = null)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.Exception(e, about ?? action.Target as PlatformObject);
        }
    }

    /// <summary>With a static lambda this makes no garbage.</summary>
    public static void Run<T>(Action<T> action, T value, PlatformObject? about = null)
    {
        try
        {
            action(value);
        }
        catch (Exception e)
        {
            Log.Exception(e, about ?? action.Target as PlatformObject);
        }
    }

    /// <summary>Calls each listener of an event by itself.</summary>
    public static void Raise(Action? listeners)
    {
        if (listeners == null)
            return;

        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Run(listener);
    }

    /// <summary>Calls each listener of an event by itself.</summary>
    public static void Raise<T>(Action<T>? listeners, T value)
    {
        if (listeners == null)
            return;

        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Run(listener, value);
    }
}
