/*
 * Stores the components of one type in arrays addressed by entity slot, with a flag for each slot
 * that is filled. Set and Delete keep flags, count, lower bound and version in step and call the
 * hook around the change. Adding and removing also raise Structure in the entity map, which the
 * table shares with its manager. Scans of the whole table stop once they have met as many
 * components as count says, so flags and count have to agree. The enumerator compares versions to
 * notice changes made during a walk.
 */
using System.Collections;
using System.Numerics;
using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.ECS.Entities;

/// <summary>
/// The dense table of one component type in one manager: two arrays, indexed by the slot of the entity.
/// Systems read and write the raw arrays; <see cref="Set"/> and <see cref="Delete"/> are for changes that the hook
/// or a running enumeration must see. The ids of the slots stand in the manager's entity map.
/// </summary>
public abstract class TableList<T> : ITable<T>, ITableRawData where T : struct, IComponent
{
    const int StartSize = Constants.StartEntitiesCapacity;
    /// <summary>
    /// The largest int, so that Math.Min in Set replaces it with the first slot that gets filled.
    /// </summary>
    const int NoStart = int.MaxValue;

    T[] components = new T[StartSize];
    bool[] contains = new bool[StartSize];
    /// <summary>
    /// Set and Delete keep it equal to the number of true flags, except while BeforeSet or
    /// BeforeDelete runs: it is then one higher.
    /// </summary>
    int count;
    /// <summary>
    /// Rises when a component is added, replaced or deleted, whereas Structure stays put on a
    /// replacement.
    /// </summary>
    int version;

    /// <summary>No component lies below this slot, but the lowest one may lie above it.</summary>
    int startIndex = NoStart;

    readonly int typeIndex;
    readonly EntityManager.EntitiesMap entitiesMap;
    readonly TableHook<T>? hook;

    protected TableList(int typeIndex, EntityManager.EntitiesMap entitiesMap, TableHook<T>? hook)
    {
        this.typeIndex = typeIndex;
        this.entitiesMap = entitiesMap;
        this.hook = hook;
    }

    /// <summary>The table's place among the tables of its manager.</summary>
    public int TypeIndex => typeIndex;

    public int Count => count;

    /// <summary>
    /// ResizeTo may swap in a longer array, so an array fetched earlier no longer sees later
    /// changes.
    /// </summary>
    public T[] RawComponents => components;

    public bool[] RawContains => contains;

    public Array GetComponents() => components;

    public bool[] GetContains() => contains;

    public IComponent GetComponent(int index) => components[index];

    public T this[EntityId entityId]
    {
        // Doesn't look at the flag: for an empty slot it returns what the array holds, which is
        // the default value after a Delete.
        get
        {
            Contract.True(entitiesMap.EntityIds[entityId.Index].FullEquals(entityId));
            return components[entityId.Index];
        }
        set => Set(entityId, value);
    }

    public bool Contains(EntityId entity) => IsValid(entity) && contains[entity.Index];

    /// <summary>
    /// An empty slot gives false before the id is compared, so an outdated id fails the assertion
    /// only if the slot is filled.
    /// </summary>
    public bool TryGet(EntityId entityId, out T component)
    {
        if (!contains[entityId.Index])
        {
            component = default;
            return false;
        }

        Contract.True(entitiesMap.EntityIds[entityId.Index].FullEquals(entityId));
        component = components[entityId.Index];
        return true;
    }

    public void Set(EntityId entityId, T component)
    {
        Contract.True(IsValid(entityId));
        var slot = entityId.Index;
        // Remembered because the flag is set further down, while the last branch still has to tell
        // a replacement from an addition.
        var replaces = contains[slot];
        if (replaces)
        {
            hook?.Replace(ref entityId, ref components[slot], ref component);
        }
        else
        {
            count++;
            hook?.BeforeSet(ref entityId, ref component);
            startIndex = Math.Min(startIndex, slot);
        }

        // By now the component carries what Replace or BeforeSet wrote into it; what AfterSet
        // writes into it is no longer stored.
        components[slot] = component;
        version++;
        if (!replaces)
        {
            contains[slot] = true;
            entitiesMap.Structure++;
        }

        if (hook is null)
            return;
        if (replaces)
            hook.AfterReplace(ref entityId, component);
        else
            hook.AfterSet(ref entityId, ref component);
    }

    public void Delete(EntityId entity)
    {
        Contract.True(IsValid(entity));
        var slot = entity.Index;
        if (!contains[slot])
            return;

        contains[slot] = false;
        entitiesMap.Structure++;
        // Count still includes this slot although its flag is off, so a scan of the table from
        // this hook would look for one component too many.
        hook?.BeforeDelete(ref entity, ref components[slot]);
        components[slot] = default;
        count--;
        version++;
        // With components in slots 3 and 7, deleting 3 moves the bound to 4, not to 7; the
        // enumerator skips 4 to 6 when it gets there.
        if (slot == startIndex)
            startIndex = count < 1 ? NoStart : slot + 1;
        hook?.AfterDelete(ref entity);
    }

    public void DeleteAll()
    {
        var ids = entitiesMap.EntityIds;
        // Count is read anew at each step, because the hooks run inside Delete and may change it.
        for (var slot = 0; count != 0; slot++)
            if (contains[slot])
                Delete(ids[slot]);
    }

    public void GetEntities(EntityList entities)
    {
        var ids = entitiesMap.EntityIds;
        for (int slot = 0, left = count; left > 0; slot++)
        {
            if (!contains[slot])
                continue;

            entities.Add(ids[slot]);
            left--;
        }
    }

    /// <summary>
    /// Never shrinks. Set doesn't grow the arrays, so this must come before a slot beyond their end
    /// is used. The version stays, so a running walk goes on with the new arrays.
    /// </summary>
    public void ResizeTo(int newCapacity)
    {
        if (components.Length >= newCapacity)
            return;

        Array.Resize(ref components, newCapacity);
        Array.Resize(ref contains, newCapacity);
    }

    public void AddTo(StateHash hash)
    {
        // The default of a struct boxes to a real object, so this tests the type itself; a marked
        // type adds nothing to the hash, not even its count.
        if (default(T) is IReportMark)
            return;

        hash.Add(count);
        for (int slot = 0, left = count; left > 0; slot++)
        {
            if (!contains[slot])
                continue;

            // The slot is hashed with the value, so the same component in another slot counts as
            // another state.
            hash.Add(slot);
            hash.AddRecord(ref components[slot]);
            left--;
        }
    }

    /// <summary>The smallest power of two that is not below the value.</summary>
    public static int GetNextSize(int value) => (int)BitOperations.RoundUpToPowerOf2((uint)value);

    /// <summary>
    /// The index is compared with the array length before it is used; the full comparison then
    /// rejects an id that the slot no longer holds.
    /// </summary>
    bool IsValid(EntityId entity)
    {
        var ids = entitiesMap.EntityIds;
        return entity.Id != 0 && entity.Index < ids.Length && ids[entity.Index].FullEquals(entity);
    }

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<ComponentIndex<T>> IEnumerable<ComponentIndex<T>>.GetEnumerator() => new Enumerator(this);

    IEnumerator IEnumerable.GetEnumerator() => new Enumerator(this);

    /// <summary>Walks the components in slot order; any change of the table or of its manager's entities ends the walk with an error.</summary>
    public struct Enumerator : IEnumerator<ComponentIndex<T>>
    {
        TableList<T> table;
        readonly EntityId[] ids;
        readonly int tableVersion;
        readonly int entityVersion;
        int index;
        int yielded;
        ComponentIndex<T> current;

        internal Enumerator(TableList<T> table)
        {
            this.table = table;
            ids = table.entitiesMap.EntityIds;
            tableVersion = table.version;
            entityVersion = table.entitiesMap.Version;
            index = table.startIndex;
        }

        public readonly ComponentIndex<T> Current => tableVersion == table.version ? current : throw new InvalidOperationException();

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            if (tableVersion != table.version || entityVersion != table.entitiesMap.Version)
                throw new InvalidOperationException();
            if (yielded == table.count || index >= ids.Length)
                return false;

            // Needs no bound of its own: while yielded is below count, a filled slot still lies at
            // or above index.
            while (!table.contains[index])
                index++;
            yielded++;
            current = new ComponentIndex<T>(ids[index], table.components[index]);
            index++;
            return true;
        }

        /// <summary>
        /// Keeps the versions taken at the start, so a walk ended by a change stays ended after a
        /// reset.
        /// </summary>
        public void Reset()
        {
            yielded = 0;
            index = table.startIndex;
        }

        public void Dispose() => table = null!;
    }
}
