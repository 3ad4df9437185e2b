using System.Collections;
using System.Collections.ObjectModel;

namespace Game.Core;

/// <summary>
/// Presents a collection as a sequence without allocating. A sequence can be walked once: at the end of the walk it is
/// free again and may be lent out for another collection. A walk that is broken off leaves it to the garbage collector.
/// </summary>
public static class EnumerablePool
{
    public static IEnumerable<T> Enumerator<T>(T[] list) => EnumerableArrayPool<T>.Pop(list);
    public static IEnumerable<T> Enumerator<T>(List<T> list) => EnumerableListPool<T>.Pop(list);
    public static IEnumerable<T> Enumerator<T>(ReadOnlyCollection<T> list) => EnumerableReadOnlyCollectionPool<T>.Pop(list);
}

public sealed class EnumerableArrayPool<T> : EnumerablePool<T, T[], EnumerableArrayPool<T>>;

public sealed class EnumerableListPool<T> : EnumerablePool<T, List<T>, EnumerableListPool<T>>;

public sealed class EnumerableReadOnlyCollectionPool<T> : EnumerablePool<T, ReadOnlyCollection<T>, EnumerableReadOnlyCollectionPool<T>>;

/// <summary>The free sequences for one kind of collection; for one thread only.</summary>
public abstract class EnumerablePool<T, TList, TPool> where TList : class, IList<T>
{
    static readonly Stack<Enumerable> free = new();

    public static IEnumerable<T> Pop(TList list) => (free.TryPop(out var sequence) ? sequence : new Enumerable()).SetTarget(list);

    public static void Push(Enumerable sequence) => free.Push(sequence);

    public sealed class Enumerable : IEnumerable<T>
    {
        readonly Enumerator enumerator;

        public Enumerable() => enumerator = new Enumerator(this);

        public Enumerable SetTarget(TList list)
        {
            enumerator.SetTarget(list);
            return this;
        }

        public IEnumerator<T> GetEnumerator() => enumerator;
        IEnumerator IEnumerable.GetEnumerator() => enumerator;
    }

    public sealed class Enumerator(Enumerable owner) : IEnumerator<T>
    {
        int index;
        TList? list;

        public T Current => list![index - 1];
        object? IEnumerator.Current => Current;

        public void SetTarget(TList target)
        {
            index = 0;
            list = target;
        }

        public bool MoveNext()
        {
            // A walk that is already over must not free the sequence again.
            if (list == null)
                return false;
            if (index < list.Count)
            {
                index++;
                return true;
            }

            Push(owner);
            Dispose();
            return false;
        }

        public void Reset() => index = 0;

        public void Dispose()
        {
            list = null;
            index = 0;
        }
    }
}
