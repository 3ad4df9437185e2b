using Platform;

namespace Game;

/// <summary>A preset that is itself a table.</summary>
public abstract class ReadonlyScriptableResourceDictionary<TKey, TValue> : ReadonlyDictionary<TKey, TValue>, IRecord where TKey : notnull
{
    public void OnRead() => Initialize();

    /// <summary>The preset was read: call <see cref="ReadonlyDictionary{TKey, TValue}.SetPairs"/> with its entries.</summary>
    public abstract void Initialize();
}
