using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.ECS.Entities;

/// <summary>The components of one type that the entities of one manager have.</summary>
public interface ITable
{
    bool Contains(EntityId entity);

    /// <summary>Removes the entity's component, if it has one.</summary>
    void Delete(EntityId entity);

    void DeleteAll();

    int Count { get; }

    /// <summary>Appends the ids of all entities that have the component, in slot order.</summary>
    void GetEntities(EntityList entities);
}

/// <inheritdoc cref="ITable"/>
public interface ITable<T> : ITable, IEnumerable<ComponentIndex<T>> where T : struct, IComponent
{
    /// <summary>The value in the entity's slot, all zero where it has no such component; writing is <see cref="Set"/>.</summary>
    T this[EntityId entityId] { get; set; }

    /// <summary>Inserts or replaces the entity's component.</summary>
    void Set(EntityId entityId, T component);

    bool TryGet(EntityId entityId, out T component);

    /// <summary>
    /// The components by slot, to be changed in place without hooks. Creating an entity may replace the array:
    /// fetch it again after that.
    /// </summary>
    T[] RawComponents { get; }

    /// <summary>By slot, whether the component is there. Only the table writes it.</summary>
    bool[] RawContains { get; }
}

/// <summary>What managers and queries see of a table.</summary>
public interface ITableRawData : ITable
{
    Array GetComponents();

    bool[] GetContains();

    /// <summary>Grows the table to this many slots; it never shrinks.</summary>
    void ResizeTo(int newCapacity);

    /// <summary>A copy of the value in the slot, present or not.</summary>
    IComponent GetComponent(int index);

    void AddTo(StateHash hash);
}

/// <summary>One item of a table's enumeration.</summary>
public struct ComponentIndex<T>(EntityId id, T component) where T : struct, IComponent
{
    public EntityId Id = id;
    public T Component = component;

    public readonly void Deconstruct(out EntityId id, out T component) => (id, component) = (Id, Component);

    public static implicit operator T(ComponentIndex<T> item) => item.Component;
}
