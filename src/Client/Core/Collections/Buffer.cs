using System.Collections;

namespace Game.Utils.Collections;

/// <summary>A queue that drops its oldest item to make room once it holds <see cref="maxCapacity"/>; 0 or less is no limit.</summary>
public class Buffer<T>(int capacity = -1) : ICollection, IReadOnlyCollection<T>
{
    readonly Queue<T> queue = new();

    public int maxCapacity { get; set; } = capacity;

    public virtual int Count => queue.Count;
    public virtual object SyncRoot => ((ICollection)queue).SyncRoot;
    public virtual bool IsSynchronized => false;

    public void Enqueue(T item)
    {
        if (maxCapacity > 0 && queue.Count >= maxCapacity)
            queue.Dequeue();
        queue.Enqueue(item);
    }

    public T Dequeue() => queue.Dequeue();
    public T Peek() => queue.Peek();
    public void Clear() => queue.Clear();
    public bool Contains(T item) => queue.Contains(item);
    public T[] ToArray() => queue.ToArray();
    public void TrimExcess() => queue.TrimExcess();
    public void CopyTo(T[] array, int arrayIndex) => queue.CopyTo(array, arrayIndex);
    public virtual void CopyTo(Array array, int index) => ((ICollection)queue).CopyTo(array, index);
    public virtual IEnumerator<T> GetEnumerator() => queue.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
