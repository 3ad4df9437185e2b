namespace Game.Core;

/// <summary>Lends scratch lists. The borrower gives a list back once and does not touch it afterwards.</summary>
public static class ListPool
{
    public static List<T> Pop<T>() => ListPool<T>.Pop();

    /// <summary>A list with room for at least <paramref name="capacity"/> elements.</summary>
    public static List<T> Pop<T>(int capacity) => ListPool<T>.Pop(capacity);

    /// <summary>A list filled with a copy of <paramref name="value"/>.</summary>
    public static List<T> Pop<T>(IEnumerable<T> value) => ListPool<T>.Pop(value);

    /// <summary>Clears the list and makes it free for the next borrower.</summary>
    public static void Push<T>(List<T>? list) => ListPool<T>.Push(list);

    public static IEnumerable<T> Enumerable<T>(List<T> list) => EnumerablePool.Enumerator(list);
}

/// <summary>The free lists of one element type; they can be borrowed and returned on any thread.</summary>
public static class ListPool<T>
{
    const int SmallCapacity = 8;

    static readonly Stack<List<T>> free = new(SmallCapacity);
    static readonly Lock gate = new();

    public static List<T> Pop()
    {
        lock (gate)
            return free.TryPop(out var list) ? list : new List<T>(SmallCapacity);
    }

    public static List<T> Pop(int capacity)
    {
        lock (gate)
        {
            if (!free.TryPop(out var list))
                return new List<T>(capacity);
            if (list.Capacity < capacity)
                list.Capacity = capacity;
            return list;
        }
    }

    public static List<T> Pop(IEnumerable<T> value)
    {
        var list = Pop();
        list.AddRange(value);
        return list;
    }

    public static void Push(List<T>? list)
    {
        if (list == null)
            return;

        list.Clear();
        lock (gate)
        {
            if (free.Contains(list))
                throw new ArgumentException(null, nameof(list));
            free.Push(list);
        }
    }
}
