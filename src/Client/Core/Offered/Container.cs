using System.Collections;

namespace Utils.Containers;

/// <summary>Offered to authors: holds one value of each class.</summary>
public interface IContainer<T> : IDisposable, IEnumerable<T>
{
    void Map(T value);
    T2? Get<T2>() where T2 : T;
}

/// <summary>Offered to authors: holds one value of each class; it is found only by exactly that class.</summary>
public sealed class Container<T> : IContainer<T> where T : notnull
{
    readonly Dictionary<Type, T> map = [];

    public void Map(T value) => map[value.GetType()] = value;
    public T2? Get<T2>() where T2 : T => map.TryGetValue(typeof(T2), out var value) ? (T2)value : default;
    public void Dispose() => map.Clear();
    public IEnumerator<T> GetEnumerator() => map.Values.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
