using System.Collections;

namespace Game.Utils.Collections;

public interface ICircularBuffer<T>
{
    int Count { get; }
    int Capacity { get; set; }
    T Enqueue(T item);
    T Dequeue();
    void Clear();
    T this[int index] { get; set; }
    int IndexOf(T item);
    void Insert(int index, T item);
    void RemoveAt(int index);
}

/// <summary>Keeps the latest items: when it is full, a new one takes the place of the oldest. Index 0 is the oldest.</summary>
public sealed class CircularBuffer<T> : ICircularBuffer<T>, IEnumerable<T>
{
    T[] buffer;
    int head;
    int tail;

    public CircularBuffer(int capacity)
    {
        if (capacity < 0)
            throw new ArgumentOutOfRangeException(nameof(capacity), "must be positive");

        buffer = new T[capacity];
        head = capacity - 1;
    }

    public int Count { get; private set; }

    /// <summary>If the new capacity is smaller than the number of items, the oldest ones stay.</summary>
    public int Capacity
    {
        get => buffer.Length;
        set
        {
            if (value < 0)
                throw new ArgumentOutOfRangeException(nameof(value), "must be positive");
            if (value == buffer.Length)
                return;

            var kept = new T[value];
            var count = 0;
            while (count < value && Count > 0)
                kept[count++] = Dequeue();

            buffer = kept;
            Count = count;
            head = count - 1;
            tail = 0;
        }
    }

    public T this[int index]
    {
        get => buffer[Slot(Checked(index))];
        set => buffer[Slot(Checked(index))] = value;
    }

    /// <summary>Adds the newest item and returns what its slot held: the oldest item when the buffer was full.</summary>
    public T Enqueue(T item)
    {
        if (buffer.Length == 0)
            throw new IndexOutOfRangeException();

        head = (head + 1) % buffer.Length;
        var replaced = buffer[head];
        buffer[head] = item;
        if (Count == buffer.Length)
            tail = (tail + 1) % buffer.Length;
        else
            Count++;
        return replaced;
    }

    public T Dequeue()
    {
        if (Count == 0)
            throw new InvalidOperationException("queue exhausted");

        var oldest = buffer[tail];
        buffer[tail] = default!;
        tail = (tail + 1) % buffer.Length;
        Count--;
        return oldest;
    }

    public void Clear()
    {
        head = buffer.Length - 1;
        tail = 0;
        Count = 0;
    }

    public int IndexOf(T item)
    {
        for (var i = 0; i < Count; i++)
            if (EqualityComparer<T>.Default.Equals(item, buffer[Slot(i)]))
                return i;

        return -1;
    }

    public void Insert(int index, T item)
    {
        if (index == Count)
        {
            Enqueue(item);
            return;
        }

        Checked(index);
        var newest = buffer[Slot(Count - 1)];
        for (var i = Count - 1; i > index; i--)
            buffer[Slot(i)] = buffer[Slot(i - 1)];
        buffer[Slot(index)] = item;
        Enqueue(newest);
    }

    public void RemoveAt(int index)
    {
        for (var i = Checked(index); i > 0; i--)
            buffer[Slot(i)] = buffer[Slot(i - 1)];
        Dequeue();
    }

    public IEnumerator<T> GetEnumerator()
    {
        for (var i = 0; i < Count; i++)
            yield return buffer[Slot(i)];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    int Slot(int index) => (index + tail) % buffer.Length;
    int Checked(int index) => index >= 0 && index < Count ? index : throw new ArgumentOutOfRangeException(nameof(index));
}
