using Platform;

namespace Game.Core;

/// <summary>
/// A component that can live in a pool. Disposing it hands it back, at once or after a while; without a pool, or when the pool
/// was cleared, its scene object is destroyed.
/// </summary>
public class MonoPoolItem : Component, IMonoPoolItem
{
    WeakReference<IDisposer<IPoolItem>>? pool;
    Routine? delayedDisposal;
    bool disposed;

    public void SetDisposer(IDisposer<IPoolItem> disposer) => pool = new(disposer);
    public void SurpressDisposeErrors() => pool = null;
    public void SetActive(bool v) => Object.Active = v;
    public bool CheckDisposed() => disposed;

    /// <summary>Whether a pool has lent this object and waits for its return.</summary>
    public bool IsLent => pool != null && !disposed;

    /// <summary>Disposes of the item unless that has happened: at a world's end, the pool may dispose of it before the borrower does.</summary>
    public void ReturnToPool()
    {
        if (!disposed && this.Live() != null)
            Dispose();
    }

    public virtual void Reset()
    {
        disposed = false;
        delayedDisposal = null;
    }

    public virtual void Dispose()
    {
        if (disposed)
            throw new InvalidOperationException($"redispose of {this} ({GetType().Name}) ");

        delayedDisposal?.Stop();
        if (pool != null)
        {
            disposed = true;
            if (pool.TryGetTarget(out var disposer))
            {
                disposer.Dispose(this);
                if (Object.Live() != null)
                    Object.Active = false;
                return;
            }
        }

        Scene.Destroy(Object);
    }

    /// <summary>Disposes of it after some seconds of game time; a new request replaces the last. An inactive item is left as it is.</summary>
    public void Dispose(float time)
    {
        if (disposed)
            throw new InvalidOperationException($"redispose of {this}!");

        delayedDisposal?.Stop();
        delayedDisposal = StartRoutine(DisposeAfter(time));
    }

    /// <summary>Disposes of this item after some seconds; the given object is ignored.</summary>
    public void Dispose(SceneObject _, float time) => Dispose(time);

    IEnumerator<Wait> DisposeAfter(float time)
    {
        yield return Wait.Seconds(time);
        Dispose();
    }
}
