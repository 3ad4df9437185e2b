using Platform;

namespace AsyncBundles;

/// <summary>An asset that was asked for. The reference holds the asset's bundle until it is disposed of.</summary>
public abstract class AsyncReference : IDisposable
{
    readonly Lifetime.Definition definition;

    private protected AsyncReference(Lifetime owner, object? context)
    {
        definition = owner.DefineNested();
        Context = context ?? this;
    }

    /// <summary>Ends when the reference is released.</summary>
    public Lifetime Lifetime => definition.Lifetime;

    /// <summary>In whose name the bundle is held. Two references of one context share one hold, which the first release drops.</summary>
    public object Context { get; }

    public float Progress => ProgressSource?.Progress ?? 0;

    internal AsyncBundle? ProgressSource { get; set; }

    public void Dispose()
    {
        definition.Terminate();
        GC.SuppressFinalize(this);
    }
}

/// <inheritdoc/>
public sealed class AsyncReference<T> : AsyncReference where T : class
{
    readonly TaskCompletionSource<T?> completion = new();
    readonly Signal<T?> onResolved;

    internal AsyncReference(Lifetime owner, object? context) : base(owner, context)
    {
        onResolved = new(Lifetime);
        Lifetime.AddAction(() => completion.TrySetResult(null));
    }

    /// <summary>Gives none after a failure, and when the reference is released first.</summary>
    public Task<T?> Task => completion.Task;

    public T? Result { get; private set; }
    public bool IsResolved { get; private set; }
    public bool IsFail { get; private set; }

    /// <summary>Calls back with the asset, or with none; at once when that is known.</summary>
    public void ExecuteOnResolved(Lifetime lifetime, Action<T?> listener)
    {
        if (IsResolved)
            listener(Result);
        else
            onResolved.Subscribe(lifetime, listener);
    }

    internal void Fail()
    {
        Log.Write(LogType.Error, $"fail AsyncReference<{typeof(T).Name}>");
        IsFail = true;
        Resolve(null);
    }

    internal void Resolve(T? asset)
    {
        Result = asset;
        IsResolved = true;
        completion.SetResult(asset);
        onResolved.Fire(asset);
    }
}
