namespace Desktop.Scenes;

/// <summary>A list that is filled anew in every frame, many items at a time.</summary>
sealed class GrowingBuffer<T> where T : unmanaged
{
    T[] items = new T[1024];

    /// <summary>Lowering it gives back the room of the last items.</summary>
    public int Count { get; set; }

    public Span<T> All => items.AsSpan(0, Count);

    /// <summary>Gives room for so many more; spans that were given before may no longer be the list's.</summary>
    public Span<T> Add(int count)
    {
        if (Count + count > items.Length)
            Array.Resize(ref items, (Count + count) * 2);
        Count += count;
        return items.AsSpan(Count - count, count);
    }
}
