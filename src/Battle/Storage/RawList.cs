using System.Collections;
using System.Runtime.CompilerServices;

namespace Kalvo.Engine.ECS.Entities;

/// <summary>
/// A growable list that shows its array, so that hot loops can index, sort or walk it without a call for each element.
/// Only positions below <see cref="Count"/> belong to the list; writing into <see cref="Items"/> disturbs no enumeration.
/// </summary>
public class RawList<T> : IList<T>, IList
{
    const int MaxArrayLength = 0x7FEFFFFF;
    const int DefaultCapacity = 4;
    static readonly T[] emptyArray = [];

    public T[] Items;
    int size;
    int version;

    public RawList() => Items = emptyArray;

    public RawList(int capacity)
    {
        if (capacity < 0)
            ThrowHelper.ThrowArgumentOutOfRangeException(ExceptionArgument.capacity, ExceptionResource.ArgumentOutOfRange_NeedNonNegNum);
        Items = capacity == 0 ? emptyArray : new T[capacity];
    }

    public RawList(IEnumerable<T> collection)
    {
        if (collection is null)
            ThrowHelper.ThrowArgumentNullException(ExceptionArgument.collection);
        Items = emptyArray;

        if (collection is not ICollection<T> counted)
        {
            foreach (var item in collection)
                Add(item);
        }
        else if (counted.Count > 0)
        {
            Items = new T[counted.Count];
            counted.CopyTo(Items, 0);
            size = Items.Length;
        }
    }

    public int Count => size;

    private protected int Version => version;

    public int Capacity
    {
        get => Items.Length;
        set
        {
            if (value < size)
                ThrowHelper.ThrowArgumentOutOfRangeException(ExceptionArgument.value, ExceptionResource.ArgumentOutOfRange_SmallCapacity);
            if (value == Items.Length)
                return;

            var items = value < 1 ? emptyArray : new T[value];
            Array.Copy(Items, items, size);
            Items = items;
        }
    }

    public T this[int index]
    {
        get
        {
            if ((uint)index >= (uint)size)
                ThrowHelper.ThrowArgumentOutOfRangeException();
            return Items[index];
        }
        set
        {
            if ((uint)index >= (uint)size)
                ThrowHelper.ThrowArgumentOutOfRangeException();
            Items[index] = value;
            version++;
        }
    }

    public void Add(T item)
    {
        if (size == Items.Length)
            EnsureCapacity(size + 1);
        Items[size++] = item;
        version++;
    }

    public void AddRange(IEnumerable<T> collection) => InsertRange(size, collection);

    public void AddRange(ReadOnlySpan<T> items)
    {
        EnsureCapacity(size + items.Length);
        items.CopyTo(Items.AsSpan(size));
        size += items.Length;
        version++;
    }

    public void Insert(int index, T item)
    {
        if ((uint)index > (uint)size)
            ThrowHelper.ThrowArgumentOutOfRangeException(ExceptionArgument.index, ExceptionResource.ArgumentOutOfRange_ListInsert);
        if (size == Items.Length)
            EnsureCapacity(size + 1);
        if (index < size)
            Array.Copy(Items, index, Items, index + 1, size - index);
        Items[index] = item;
        size++;
        version++;
    }

    public void InsertRange(int index, IEnumerable<T> collection)
    {
        if (collection is null)
            ThrowHelper.ThrowArgumentNullException(ExceptionArgument.collection);
        if ((uint)index > (uint)size)
            ThrowHelper.ThrowArgumentOutOfRangeException();

        if (collection is not ICollection<T> counted)
        {
            foreach (var item in collection)
                Insert(index++, item);
        }
        else if (counted.Count > 0)
        {
            // Copied out first: the collection may be this very list.
            var inserted = new T[counted.Count];
            counted.CopyTo(inserted, 0);
            EnsureCapacity(size + inserted.Length);
            Array.Copy(Items, index, Items, index + inserted.Length, size - index);
            inserted.CopyTo(Items, index);
            size += inserted.Length;
        }

        version++;
    }

    public bool Remove(T item)
    {
        var index = IndexOf(item);
        if (index < 0)
            return false;

        RemoveAt(index);
        return true;
    }

    public void RemoveAt(int index)
    {
        if ((uint)index >= (uint)size)
            ThrowHelper.ThrowArgumentOutOfRangeException();
        size--;
        Array.Copy(Items, index + 1, Items, index, size - index);
        Items[size] = default!;
        version++;
    }

    /// <summary>Empties the list and keeps its array. Running enumerations end, even those of an empty list.</summary>
    public void Clear() => Truncate(0);

    /// <summary>Keeps so many elements from the front.</summary>
    internal void Truncate(int count)
    {
        Items.AsSpan(count, size - count).Clear();
        size = count;
        version++;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    public int IndexOf(T item) => Array.IndexOf(Items, item, 0, size);

    public int IndexOf(T item, int index)
    {
        if (index > size)
            ThrowHelper.ThrowArgumentOutOfRangeException();
        return Array.IndexOf(Items, item, index, size - index);
    }

    public int IndexOf(T item, int index, int count)
    {
        if (index > size)
            ThrowHelper.ThrowArgumentOutOfRangeException();
        if (count < 0 || index > size - count)
            ThrowHelper.ThrowArgumentOutOfRangeException(ExceptionArgument.count, ExceptionResource.ArgumentOutOfRange_Count);
        return Array.IndexOf(Items, item, index, count);
    }

    public int LastIndexOf(T item) => size == 0 ? -1 : LastIndexOf(item, size - 1, size);

    public int LastIndexOf(T item, int index)
    {
        if (index >= size)
            ThrowHelper.ThrowArgumentOutOfRangeException();
        return LastIndexOf(item, index, index + 1);
    }

    public int LastIndexOf(T item, int index, int count)
    {
        if (size == 0)
            return -1;
        if (index < 0)
            ThrowHelper.ThrowArgumentOutOfRangeException(ExceptionArgument.index, ExceptionResource.ArgumentOutOfRange_NeedNonNegNum);
        if (count < 0)
            ThrowHelper.ThrowArgumentOutOfRangeException(ExceptionArgument.count, ExceptionResource.ArgumentOutOfRange_NeedNonNegNum);
        if (index >= size)
            ThrowHelper.ThrowArgumentOutOfRangeException(ExceptionArgument.index, ExceptionResource.ArgumentOutOfRange_BiggerThanCollection);
        if (count > index + 1)
            ThrowHelper.ThrowArgumentOutOfRangeException(ExceptionArgument.count, ExceptionResource.ArgumentOutOfRange_BiggerThanCollection);
        return Array.LastIndexOf(Items, item, index, count);
    }

    /// <summary>The first element that matches, or the default value.</summary>
    public T? Find(Predicate<T> match)
    {
        if (match is null)
            ThrowHelper.ThrowArgumentNullException(ExceptionArgument.match);
        for (var i = 0; i < size; i++)
            if (match(Items[i]))
                return Items[i];
        return default;
    }

    public void ForEach(Action<T> action)
    {
        if (action is null)
            ThrowHelper.ThrowArgumentNullException(ExceptionArgument.match);
        var started = version;
        for (var i = 0; i < size; i++)
        {
            action(Items[i]);
            if (version != started)
                ThrowHelper.ThrowInvalidOperationException(ExceptionResource.InvalidOperation_EnumFailedVersion);
        }
    }

    public void CopyTo(T[] array) => CopyTo(array, 0);

    public void CopyTo(T[] array, int arrayIndex) => Array.Copy(Items, 0, array, arrayIndex, size);

    public void CopyTo(int index, T[] array, int arrayIndex, int count)
    {
        if (size - index < count)
            ThrowHelper.ThrowArgumentException(ExceptionResource.Argument_InvalidOffLen);
        Array.Copy(Items, index, array, arrayIndex, count);
    }

    public T[] ToArray() => Items.AsSpan(0, size).ToArray();

    /// <summary>Makes room for this many elements; the array doubles where that is enough.</summary>
    public void EnsureCapacity(int min)
    {
        if (Items.Length >= min)
            return;

        var doubled = Items.Length == 0 ? DefaultCapacity : (uint)Items.Length * 2;
        Capacity = Math.Max(min, (int)Math.Min(doubled, MaxArrayLength));
    }

    public static bool IsCompatibleObject(object? value) => value is T || (value is null && default(T) is null);

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => new Enumerator(this);

    IEnumerator IEnumerable.GetEnumerator() => new Enumerator(this);

    bool ICollection<T>.IsReadOnly => false;

    bool IList.IsReadOnly => false;

    bool IList.IsFixedSize => false;

    bool ICollection.IsSynchronized => false;

    object ICollection.SyncRoot => ThrowHelper.ThrowNotImplemented();

    object? IList.this[int index]
    {
        get => this[index];
        set => this[index] = Unbox(value, ExceptionArgument.value);
    }

    int IList.Add(object? value)
    {
        Add(Unbox(value, ExceptionArgument.item));
        return size - 1;
    }

    void IList.Insert(int index, object? value) => Insert(index, Unbox(value, ExceptionArgument.item));

    bool IList.Contains(object? value) => IsCompatibleObject(value) && Contains((T)value!);

    int IList.IndexOf(object? value) => IsCompatibleObject(value) ? IndexOf((T)value!) : -1;

    void IList.Remove(object? value)
    {
        if (IsCompatibleObject(value))
            Remove((T)value!);
    }

    void ICollection.CopyTo(Array array, int arrayIndex)
    {
        if (array is { Rank: not 1 })
            ThrowHelper.ThrowArgumentException(ExceptionResource.Arg_RankMultiDimNotSupported);
        try
        {
            Array.Copy(Items, 0, array, arrayIndex, size);
        }
        catch (ArrayTypeMismatchException)
        {
            ThrowHelper.ThrowArgumentException(ExceptionResource.Argument_InvalidArrayType);
        }
    }

    static T Unbox(object? value, ExceptionArgument argument)
    {
        ThrowHelper.IfNullAndNullsAreIllegalThenThrow<T>(value, argument);
        if (!IsCompatibleObject(value))
            ThrowHelper.ThrowWrongValueTypeArgumentException(value, typeof(T));
        return (T)value!;
    }

    public struct Enumerator : IEnumerator<T>
    {
        readonly RawList<T> list;
        readonly int version;
        int index;
        T? current;

        internal Enumerator(RawList<T> list)
        {
            this.list = list;
            version = list.version;
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public bool MoveNext()
        {
            if (version != list.version || (uint)index >= (uint)list.size)
                return MoveNextRare();

            current = list.Items[index++];
            return true;
        }

        public readonly T Current => current!;

        readonly object? IEnumerator.Current
        {
            get
            {
                if (index == 0 || index == list.size + 1)
                    ThrowHelper.ThrowInvalidOperationException(ExceptionResource.InvalidOperation_EnumOpCantHappen);
                return current;
            }
        }

        public void Reset()
        {
            CheckVersion();
            index = 0;
            current = default;
        }

        public readonly void Dispose() { }

        bool MoveNextRare()
        {
            CheckVersion();
            index = list.size + 1;
            current = default;
            return false;
        }

        readonly void CheckVersion()
        {
            if (version != list.version)
                ThrowHelper.ThrowInvalidOperationException(ExceptionResource.InvalidOperation_EnumFailedVersion);
        }
    }
}
