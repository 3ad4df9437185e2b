namespace Game.Core;

/// <summary>Offered to authors: runs an action at the first <see cref="Dispose"/>.</summary>
public sealed class DisposableHandler(Action? onDispose) : IDisposable
{
    Action? onDispose = onDispose;

    public void Dispose()
    {
        var action = onDispose;
        onDispose = null;
        action?.Invoke();
    }
}
