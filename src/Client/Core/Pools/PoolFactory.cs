namespace Utils;

/// <summary>Keeps items for reuse; the one that came back last leaves first.</summary>
public class PoolFactory<T> : Game.Core.IPool<T>
{
    readonly Func<T> factoryMethod;

    protected readonly Stack<T> FreeItemsStack = new();

    public PoolFactory(Func<T> factoryMethod, int initialCount = 0)
    {
        this.factoryMethod = factoryMethod;
        for (var i = 0; i < initialCount; i++)
            Push(Instantiate());
    }

    public bool HasFreeItems => FreeItemsStack.Count > 0;

    public virtual T Pop() => FreeItemsStack.TryPop(out var item) ? item : Instantiate();
    public virtual T Instantiate() => factoryMethod();

    public virtual void Push(T value)
    {
        if (FreeItemsStack.Contains(value))
            throw new ArgumentException($"value is already released {value}");
        FreeItemsStack.Push(value);
    }
}
