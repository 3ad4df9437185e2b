namespace Game.Utils.Collections;

/// <summary>Offered to authors: steps through a list, round and round.</summary>
public sealed class ListIndexedSelector<T>(List<T> collection)
{
    List<T> collection = collection;

    public List<T> Collection
    {
        get => collection;
        set
        {
            collection = value;
            Index = 0;
        }
    }

    public int Index { get; set; }
    public bool HasItems => collection.Count > 0;
    public T Current => collection[Index];

    public T this[int index]
    {
        get => collection[index];
        set => collection[index] = value;
    }

    public void Next() => Step(1);
    public void Prev() => Step(-1);

    void Step(int by)
    {
        Index += by;
        if (HasItems)
            Index = (Index + collection.Count) % collection.Count;
    }
}
