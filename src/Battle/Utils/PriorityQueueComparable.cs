using System.Collections;

namespace Kalvo.Engine.Utils;

/// <summary>A heap whose smallest item comes first. Walking it gives the order of storage, not of priority.</summary>
public sealed class PriorityQueueComparable<T>(int capacity) : IEnumerable<T> where T : IComparable
{
    readonly List<T> data = new(capacity);

    public int Count => data.Count;

    public T Peek() => data[0];

    public void Enqueue(T item)
    {
        data.Add(item);
        for (var child = data.Count - 1; child > 0;)
        {
            var parent = (child - 1) / 2;
            if (data[child].CompareTo(data[parent]) >= 0)
                break;

            (data[child], data[parent]) = (data[parent], data[child]);
            child = parent;
        }
    }

    public T Dequeue()
    {
        var first = data[0];
        data[0] = data[^1];
        data.RemoveAt(data.Count - 1);

        for (int parent = 0, child = 1; child < data.Count; child = parent * 2 + 1)
        {
            if (child + 1 < data.Count && data[child + 1].CompareTo(data[child]) < 0)
                child++;
            if (data[parent].CompareTo(data[child]) <= 0)
                break;

            (data[child], data[parent]) = (data[parent], data[child]);
            parent = child;
        }

        return first;
    }

    public void Clear() => data.Clear();

    public List<T>.Enumerator GetEnumerator() => data.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => data.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => data.GetEnumerator();
}
