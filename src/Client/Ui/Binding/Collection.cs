using System.Collections;
using Platform;

namespace Game.UI;

/// <summary>The items that a view gives to a collection binder. They are not copied: each fill reads the view's list anew.</summary>
/// <param name="comparer">How <see cref="CollectionInfinityScrollBinder"/> tells that two items are the same.</param>
public readonly struct Collection(IEnumerable? items, IEqualityComparer<object>? comparer = null) : IEnumerable<object>
{
    public static Collection Default => default;

    public IEqualityComparer<object>? Comparer => comparer;
    public bool IsEmpty => items == null || !items.Cast<object>().Any();

    public IEnumerator<object> GetEnumerator()
    {
        if (items == null)
            Log.Write(LogType.Error, "Collection._collection is null");
        return (items?.Cast<object>() ?? []).GetEnumerator();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
