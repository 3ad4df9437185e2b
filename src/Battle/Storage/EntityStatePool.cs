using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.ECS;

/// <summary>
/// Lends scratch collections, so that a steady tick allocates nothing: what comes back is cleared and keeps its capacity.
/// Returning a list twice is an error.
/// </summary>
public class EntityStatePool
{
    readonly Stack<EntityList> entityLists = [];
    readonly Dictionary<Type, object> lists = [];
    readonly Dictionary<Type, object> rawLists = [];
    readonly Stack<HashSet<int>> intHashSets = [];

    /// <param name="context">the object that borrows the list</param>
    public EntityList PopEntityIds(object context, int capacity)
    {
        if (!entityLists.TryPop(out var list))
            list = new EntityList(capacity);
        list.Context = context;
        return list;
    }

    public void Return(EntityList list)
    {
        if (list is QueryResult result)
        {
            result.Release();
            return;
        }

        if (entityLists.Contains(list))
            ThrowHelper.ThrowValueExistException();
        list.Clear();
        entityLists.Push(list);
    }

    public List<T> PopList<T>(int capacity)
    {
        if (!StackOf<List<T>>(lists).TryPop(out var list))
            return new List<T>(capacity);
        if (list.Capacity < capacity)
            list.Capacity = capacity;
        return list;
    }

    public void PushList<T>(List<T> list)
    {
        list.Clear();
        var free = StackOf<List<T>>(lists);
        if (free.Contains(list))
            ThrowHelper.ThrowValueExistException();
        free.Push(list);
    }

    public void Return<T>(List<T> list) => PushList(list);

    public RawList<T> PopRawList<T>(int capacity)
    {
        if (!StackOf<RawList<T>>(rawLists).TryPop(out var list))
            return new RawList<T>(capacity);
        if (list.Capacity < capacity)
            list.Capacity = capacity;
        return list;
    }

    public void PusRawList<T>(RawList<T> list)
    {
        list.Clear();
        var free = StackOf<RawList<T>>(rawLists);
        if (free.Contains(list))
            ThrowHelper.ThrowValueExistException();
        free.Push(list);
    }

    public HashSet<int> PopIntHashSet() => intHashSets.TryPop(out var set) ? set : [];

    public void Return(HashSet<int> set)
    {
        set.Clear();
        intHashSets.Push(set);
    }

    static Stack<T> StackOf<T>(Dictionary<Type, object> pool)
    {
        if (pool.TryGetValue(typeof(T), out var free))
            return (Stack<T>)free;

        var created = new Stack<T>();
        pool.Add(typeof(T), created);
        return created;
    }
}
