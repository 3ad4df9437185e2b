using Platform;
using Utils;

namespace Game.Core;

/// <summary>A pool whose items know it and give themselves back.</summary>
public class DisposableItemPool<T>(Func<T> factorFunc, int initialCount = 0) : PoolFactory<T>(factorFunc, initialCount), IDisposer<IPoolItem>
    where T : class, IPoolItem
{
    public override T Instantiate()
    {
        var item = base.Instantiate();
        item.SetDisposer(this);
        return item;
    }

    public override T Pop()
    {
        var item = base.Pop();
        item.Reset();
        return item;
    }

    /// <summary>Lends an item that the action has prepared before its <see cref="IPoolItem.Reset"/>.</summary>
    public virtual T Pop(Action<T> prepareAction)
    {
        var item = base.Pop();
        prepareAction(item);
        item.Reset();
        return item;
    }

    public virtual void DisposeItem(T item) => Push(item);
    void IDisposer<IPoolItem>.Dispose(IPoolItem item) => DisposeItem((T)item);
}

/// <summary>A pool that knows what it has lent out and can take it back.</summary>
public class InstanceTrackingDisposableItemPool<T>(Func<T> factorFunc, int initialCount = 0)
    : DisposableItemPool<T>(factorFunc, initialCount), IInstanceTrackingDisposableItemPool<T> where T : class, IPoolItem
{
    /// <summary>In the order in which they were lent.</summary>
    protected readonly List<T> ActiveInstances = [];

    public override T Pop() => Track(base.Pop());
    public override T Pop(Action<T> prepareAction) => Track(base.Pop(prepareAction));

    public override void Push(T value)
    {
        ActiveInstances.Remove(value);
        base.Push(value);
    }

    public virtual void Recall()
    {
        while (ActiveInstances.Count > 0)
            ActiveInstances[0].Dispose();
    }

    T Track(T item)
    {
        ActiveInstances.Add(item);
        return item;
    }
}

/// <summary>A pool of components: lending activates them, and free ones wait below <paramref name="poolParent"/>.</summary>
public class MonoDisposablePool<T>(Func<T> factorFunc, SceneObject poolParent, int initialCount = 0)
    : InstanceTrackingDisposableItemPool<T>(factorFunc, initialCount), IMonoPool<T> where T : class, IMonoPoolItem
{
    public override T Pop() => Activate(base.Pop());
    public override T Pop(Action<T> prepareAction) => Activate(base.Pop(prepareAction));

    public override void Push(T value)
    {
        // An item that was destroyed along with its surroundings is of no use to the next borrower.
        if (value.Live() == null)
        {
            ActiveInstances.Remove(value);
            return;
        }

        base.Push(value);
        value.Transform.SetParent(poolParent.Transform, keepWorld: false);
    }

    public virtual void Clear()
    {
        foreach (var item in FreeItemsStack)
            item.SurpressDisposeErrors();
        foreach (var item in ActiveInstances)
            item.SurpressDisposeErrors();
        FreeItemsStack.Clear();
        ActiveInstances.Clear();
    }

    static T Activate(T item)
    {
        item.SetActive(true);
        return item;
    }
}
