namespace Game.Presets;

static class PresetTable
{
    /// <summary>The entries by their keys; a later one takes the place of an earlier one.</summary>
    public static Dictionary<TKey, TItem> By<TKey, TItem>(this TItem[] items, Func<TItem, TKey> key) where TKey : notnull
    {
        var table = new Dictionary<TKey, TItem>();
        foreach (var item in items)
            table[key(item)] = item;
        return table;
    }
}
