using Platform;

namespace Game.Core;

public interface IPool<T>
{
    T Pop();
    void Push(T item);
}

/// <summary>Takes an item back.</summary>
public interface IDisposer<in T>
{
    void Dispose(T item);
}

/// <summary>Something that gives itself back to its pool when it is disposed.</summary>
public interface IPoolItem : IDisposable
{
    /// <summary>Makes the item ready for the next borrower.</summary>
    void Reset();

    void SetDisposer(IDisposer<IPoolItem> disposer);
}

public interface IMonoPoolItem : IPoolItem
{
    Transform Transform { get; }

    /// <summary>Cuts the link to the pool: the item destroys itself when it is disposed.</summary>
    void SurpressDisposeErrors();

    void SetActive(bool v);
}

public interface IInstanceTrackingDisposableItemPool<T> : IPool<T>
{
    /// <summary>Takes back everything that is lent out.</summary>
    void Recall();
}

public interface IMonoPool<T> : IInstanceTrackingDisposableItemPool<T>
{
    /// <summary>Lends an item that the action has put into its place first.</summary>
    T Pop(Action<T> prepareAction);

    /// <summary>Lets go of all items, free and lent; nothing is destroyed here.</summary>
    void Clear();
}
