using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Game;

/// <summary>A table that is read only through its interfaces. A repeated key is refused.</summary>
public class ReadonlyDictionary<TKey, TValue> : IReadOnlyDictionary<TKey, TValue> where TKey : notnull
{
    readonly Dictionary<TKey, TValue> dictionary = [];

    public ReadonlyDictionary() { }
    public ReadonlyDictionary(IEnumerable<KeyValuePair<TKey, TValue>> pairs) => SetPairs(pairs);

    public virtual int Count => dictionary.Count;
    public virtual IEnumerable<TKey> Keys => dictionary.Keys;
    public virtual IEnumerable<TValue> Values => dictionary.Values;

    public virtual TValue this[TKey key]
    {
        get => dictionary[key];
        set => dictionary[key] = value;
    }

    public bool Contains(object key) => key is TKey typed && ContainsKey(typed);
    public virtual bool ContainsKey(TKey key) => dictionary.ContainsKey(key);
    public virtual bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => dictionary.TryGetValue(key, out value);
    public virtual IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => dictionary.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected void SetPairs(IEnumerable<KeyValuePair<TKey, TValue>> pairs)
    {
        dictionary.Clear();
        foreach (var (key, value) in pairs)
            dictionary.Add(key, value);
    }
}
