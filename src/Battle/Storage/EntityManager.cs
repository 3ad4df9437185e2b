using System.Collections;
using System.Reflection;
using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.ECS.Entities;

/// <summary>
/// All entities of one kind: which slots they occupy, and one table for each component type that this kind can have.
/// Subclasses register their tables in their constructor. Entities come and go through the world's registry only.
/// </summary>
public abstract partial class EntityManager(EntityState state) : IEnumerable<EntityId>
{
    readonly Dictionary<Type, TypeDescriptor> descriptors = [];
    readonly Stack<short> freeSlots = new(Constants.StartEntitiesCapacity);
    readonly Dictionary<Type, int> typeIndexes = [];
    readonly EntitiesMap entities = new();
    ITableRawData?[] tables = new ITableRawData?[8];
    int tableCount;

    /// <summary>The lowest slot never used yet; below 0 once all 32,768 are.</summary>
    short nextSlot;

    public EntityState State { get; } = state;

    /// <summary>Singleton components of this manager alone.</summary>
    public SharedComponentTable Shared => field ??= new SharedComponentTable();

    public int Count => entities.Count;

    public bool Contains(EntityId entity) => entities.Contains(entity);

    public ITable<T> RegisterTable<T>(TableHook<T>? hook = null) where T : struct, IComponent
    {
        var table = new TableListImpl<T>(tableCount, entities, hook);
        typeIndexes.Add(typeof(T), tableCount);
        if (tableCount == tables.Length)
            Array.Resize(ref tables, tableCount * 2);
        tables[tableCount++] = table;
        return table;
    }

    public int GetTypeIndex(Type componentType) => typeIndexes[componentType];

    public int GetTypeIndex<T>() where T : struct, IComponent => typeIndexes[typeof(T)];

    public bool GetComponent<T>(EntityId entity, out T component) where T : struct, IComponent
    {
        var table = (ITable<T>)tables[GetTypeIndex<T>()]!;
        var found = table.Contains(entity);
        component = found ? table[entity] : default;
        return found;
    }

    /// <summary>Appends copies of all components of the entity.</summary>
    public void GetComponents(EntityId entity, List<IComponent> components)
    {
        for (var i = 0; i < tableCount; i++)
            if (tables[i]!.Contains(entity))
                components.Add(tables[i]!.GetComponent(entity.Index));
    }

    /// <summary>A one-time walk over the entities that have the component.</summary>
    public EntityFilter<T> WhenAll<T>() where T : struct, IComponent => new((ITable<T>)tables[GetTypeIndex<T>()]!, State.StatePool);

    /// <summary>A query that a system keeps: its public array fields name what an entity must have, its exclusions what it must not have.</summary>
    public Matcher<T> CreateMatcher<T>() where T : class, new() => new(new T(), GetTypeDescriptor(typeof(T)), new EntityFilter(this));

    public EntitiesMap.EntityIdEnumerator GetEnumerator() => entities.GetEntitiesId();

    IEnumerator<EntityId> IEnumerable<EntityId>.GetEnumerator() => entities.GetEntities();

    IEnumerator IEnumerable.GetEnumerator() => entities.GetEntities();

    public TypeDescriptor GetTypeDescriptor(Type queryType)
    {
        if (descriptors.TryGetValue(queryType, out var known))
            return known;

        var fields = new List<FieldDescriptor>();
        foreach (var field in queryType.GetFields(BindingFlags.Public | BindingFlags.Instance).OrderBy(field => field.MetadataToken))
        {
            if (!field.FieldType.IsArray)
                continue;

            var componentType = field.FieldType.GetElementType()!;
            if (!typeof(IComponent).IsAssignableFrom(componentType))
                Contract.Throw("dot not support type: " + componentType.FullName);
            fields.Add(new FieldDescriptor(GetTypeIndex(componentType), field.SetValue));
        }

        var excluded = queryType.GetCustomAttributes<ExcludeAttribute>(inherit: false).Select(attribute => GetTypeIndex(attribute.Type));
        var descriptor = new TypeDescriptor([.. fields], [.. fields.Select(field => field.ComponentIndex).Distinct()], [.. excluded.Distinct()]);
        descriptors.Add(queryType, descriptor);
        return descriptor;
    }

    /// <summary>The free slots belong to the state: the next entities take them from the end.</summary>
    internal void AddTo(StateHash hash)
    {
        hash.Add(nextSlot);
        foreach (var slot in freeSlots)
            hash.Add(slot);
        foreach (var id in this)
            hash.Add((long)id);
        for (var i = 0; i < tableCount; i++)
            tables[i]!.AddTo(hash);
    }

    EntityId CreateEntityInternal(int id, short managerId)
    {
        var entity = new EntityId(id, GetNextIndex(), managerId);
        entities.Add(entity);
        for (var i = 0; i < tableCount; i++)
            tables[i]!.ResizeTo(entities.EntityIds.Length);
        return entity;
    }

    /// <summary>The tables go first, in their order, while the id is still valid for all of them.</summary>
    void DeleteEntityInternal(EntityId entity)
    {
        for (var i = 0; i < tableCount; i++)
            tables[i]!.Delete(entity);
        entities.Remove(entity);
        freeSlots.Push(entity.Index);
    }

    short GetNextIndex()
    {
        if (freeSlots.TryPop(out var slot))
            return slot;
        if (nextSlot < 0)
            throw new IndexOutOfRangeException($"{GetType().Name} has no room for another entity");
        return nextSlot++;
    }

    /// <summary>The base of the world's registry, which alone may create and delete entities.</summary>
    public abstract class EntityStateBase
    {
        protected static EntityId CreateEntity(int id, short managerId, EntityManager manager) => manager.CreateEntityInternal(id, managerId);

        protected static void DeleteEntity(EntityId entity, EntityManager manager) => manager.DeleteEntityInternal(entity);
    }

    /// <summary>The part of a manager that queries use.</summary>
    public readonly struct EntityFilter(EntityManager manager)
    {
        public EntityManager Manager { get; } = manager;

        public bool[] HasEntities => Manager.entities.HasEntities;

        public EntityId[] Entities => Manager.entities.EntityIds;

        public int EntitiesCount => Manager.entities.EntitiesCount;

        public int EntityLastIndex => Manager.entities.LastIndex;

        public int Structure => Manager.entities.Structure;

        public ITableRawData?[] Tables => Manager.tables;
    }

    sealed class TableListImpl<T>(int typeIndex, EntitiesMap entitiesMap, TableHook<T>? hook) : TableList<T>(typeIndex, entitiesMap, hook)
        where T : struct, IComponent;
}
