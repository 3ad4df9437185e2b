namespace Game;

/// <summary>Offered to authors: a table made from the entries of a preset.</summary>
public class ReadonlyResourceDictionary<TMappedItem, TKey, TValue>(
    IEnumerable<TMappedItem> items, Func<TMappedItem, TKey> key, Func<TMappedItem, TValue> value)
    : ReadonlyDictionary<TKey, TValue>(items.Select(item => KeyValuePair.Create(key(item), value(item)))) where TKey : notnull;
