using System.Collections;

namespace Utils.Collections;

/// <summary>A queue in which an item can also go to the front, or leave from anywhere.</summary>
public sealed class LinkedQueue<T> : IEnumerable<T>
{
    readonly LinkedList<T> items = new();

    public int Count => items.Count;

    public void Enqueue(T item) => items.AddLast(item);
    public void EnqueueFirst(T item) => items.AddFirst(item);

    public T Dequeue()
    {
        var item = Peek();
        items.RemoveFirst();
        return item;
    }

    public T Peek() => Value(items.First);
    public T Last() => Value(items.Last);

    /// <summary>Removes the first item equal to this one.</summary>
    public bool Remove(T item) => items.Remove(item);

    public bool RemoveAt(int index) => items.Remove(items.Skip(index).First());
    public bool Contains(T item) => items.Contains(item);
    public void Clear() => items.Clear();

    public IEnumerator<T> GetEnumerator() => items.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    static T Value(LinkedListNode<T>? node) => node != null ? node.Value : throw new InvalidOperationException("queue is empty");
}
