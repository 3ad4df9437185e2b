namespace Utils.Collections;

/// <summary>Offered to authors: gives out the smallest item first; equal ones come in any order.</summary>
public sealed class PriorityQueueComparable<T> where T : IComparable<T>
{
    readonly PriorityQueue<T, T> queue = new();

    public int Count => queue.Count;

    public void Enqueue(T item) => queue.Enqueue(item, item);
    public T Dequeue() => queue.TryDequeue(out var item, out _) ? item : throw new ArgumentOutOfRangeException("index");
    public T Peek() => queue.TryPeek(out var item, out _) ? item : throw new ArgumentOutOfRangeException("index");
}
