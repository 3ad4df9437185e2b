namespace Kalvo.Engine.Game.PathFinders.AStarPathfinder;

public interface IIndexed
{
    /// <summary>The element's place in the heap that holds it; -1 when none does.</summary>
    int Index { get; set; }
}

/// <summary>
/// A binary heap whose elements know their place. The exact moves below decide which of two equal elements comes first, and
/// battles rely on that: change none of them.
/// </summary>
public sealed class PriorityQueueIndexed<T>(IComparer<T> comparer, int capacity) where T : IIndexed
{
    public PriorityQueueIndexed() : this(Comparer<T>.Default) { }

    public PriorityQueueIndexed(IComparer<T> comparer) : this(comparer, 0) { }

    public List<T> InnerList { get; } = new(capacity);

    public int Count => InnerList.Count;

    /// <summary>Adds the item and returns its place.</summary>
    public int Push(T item)
    {
        var place = InnerList.Count;
        item.Index = place;
        InnerList.Add(item);
        for (int parent; place > 0 && Compare(place, parent = (place - 1) / 2) < 0; place = parent)
            Swap(place, parent);
        return place;
    }

    /// <summary>Takes out the lowest item.</summary>
    public T Pop()
    {
        var result = InnerList[0];
        var last = InnerList[^1];
        last.Index = 0;
        InnerList[0] = last;
        InnerList.RemoveAt(InnerList.Count - 1);
        result.Index = -1;

        var place = 0;
        while (true)
        {
            int lowest = place, left = 2 * place + 1, right = left + 1;
            if (left < InnerList.Count && Compare(place, left) >= 1)
                lowest = left;
            if (right < InnerList.Count && Compare(lowest, right) >= 1)
                lowest = right;
            if (lowest == place)
                return result;

            Swap(place, lowest);
            place = lowest;
        }
    }

    /// <summary>Moves an item whose key has changed, step by step past its neighbours in the list (not in the tree).</summary>
    public void Update(T item)
    {
        var place = item.Index;
        for (; place > 0 && Compare(place - 1, place) > 0; place--)
            Swap(place, place - 1);
        for (; place < InnerList.Count - 1 && Compare(place + 1, place) < 0; place++)
            Swap(place, place + 1);
    }

    public T? Peek() => InnerList.Count > 0 ? InnerList[0] : default;

    public void Clear() => InnerList.Clear();

    int Compare(int a, int b) => comparer.Compare(InnerList[a], InnerList[b]);

    void Swap(int a, int b)
    {
        T itemA = InnerList[a], itemB = InnerList[b];
        itemA.Index = b;
        itemB.Index = a;
        InnerList[a] = itemB;
        InnerList[b] = itemA;
    }
}
