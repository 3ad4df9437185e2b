namespace Kalvo.Engine.Utils;

/// <summary>Offered to authors: lends objects and takes them back. Returning one that is already free does nothing.</summary>
public sealed class PoolFactory<T>(Func<T> factory, Action<T>? onRelease = null, Action<T>? onRetain = null)
{
    readonly Stack<T> stack = new();

    public T Pop()
    {
        var item = stack.Count > 0 ? stack.Pop() : factory();
        onRetain?.Invoke(item);
        return item;
    }

    public void Return(T item)
    {
        if (stack.Contains(item))
            return;

        onRelease?.Invoke(item);
        stack.Push(item);
    }

    public void Clear() => stack.Clear();
}
