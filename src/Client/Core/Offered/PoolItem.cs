namespace Game.Core;

/// <summary>Offered to authors: a plain object that can live in a pool. It does not keep the pool alive.</summary>
public class PoolItem : IPoolItem
{
    WeakReference<IDisposer<IPoolItem>>? pool;
    bool disposed;

    public virtual void Reset() => disposed = false;
    public void SetDisposer(IDisposer<IPoolItem> disposer) => pool = new(disposer);
    public bool CheckDisposed() => disposed;

    public void Dispose()
    {
        if (disposed || pool == null || !pool.TryGetTarget(out var disposer))
            return;

        disposed = true;
        disposer.Dispose(this);
    }
}
