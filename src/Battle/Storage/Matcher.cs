using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.ECS.Entities;

/// <summary>Names a component that the entities of a query must not have.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class ExcludeAttribute : Attribute
{
    public readonly Type Type;

    public ExcludeAttribute(Type type)
    {
        Contract.IsImplementInterface(type, typeof(IComponent));
        Contract.IsValueType(type);
        Type = type;
    }
}

/// <summary>What a query class asks of one manager: table numbers, and where the component arrays go.</summary>
public sealed class TypeDescriptor(FieldDescriptor[] descriptors, int[] includeTypes, int[] excludeTypes)
{
    public readonly FieldDescriptor[] Descriptors = descriptors;
    public readonly int[] IncludeTypes = includeTypes;
    public readonly int[] ExcludeTypes = excludeTypes;
}

/// <summary>One array field of a query class.</summary>
public readonly struct FieldDescriptor(int componentIndex, Action<object, Array> setFieldValue)
{
    public readonly int ComponentIndex = componentIndex;
    public readonly Action<object, Array> SetFieldValue = setFieldValue;
}

/// <summary>
/// A query that a system keeps for the whole battle. It searches again only when an entity or a component came or went.
/// The arrays of the returned query object are the tables' own: index them by the slot of an id, and ask again after an entity
/// was created, since a growing table replaces its array.
/// </summary>
public sealed class Matcher<T>(T query, TypeDescriptor descriptor, EntityManager.EntityFilter filter) where T : class
{
    readonly RawList<EntityId> found = new(32);
    readonly bool[][] include = new bool[descriptor.IncludeTypes.Length][];
    readonly bool[][] exclude = new bool[descriptor.ExcludeTypes.Length][];

    /// <summary>The id array that the manager had at the last fill: it is replaced exactly when the tables' arrays are.</summary>
    EntityId[]? filledFor;
    int foundStructure = -1;

    /// <summary>Points the array fields of the query object at the manager's present component arrays.</summary>
    public T Fill()
    {
        if (filledFor == filter.Entities) return query;

        var tables = filter.Tables;
        foreach (var field in descriptor.Descriptors) field.SetFieldValue(query, tables[field.ComponentIndex]!.GetComponents());
        for (var i = 0; i < include.Length; i++) include[i] = tables[descriptor.IncludeTypes[i]]!.GetContains();
        for (var i = 0; i < exclude.Length; i++) exclude[i] = tables[descriptor.ExcludeTypes[i]]!.GetContains();
        filledFor = filter.Entities;
        return query;
    }

    /// <summary>Appends the ids of all matching entities, in slot order.</summary>
    public T GetEntities(EntityList result)
    {
        result.AddRange(Find().Items.AsSpan(0, found.Count));
        return query;
    }

    public bool Any() => Find().Count > 0;

    RawList<EntityId> Find()
    {
        Fill();
        if (foundStructure == filter.Structure) return found;

        found.Clear();
        var (ids, occupied) = (filter.Entities, filter.HasEntities);
        for (int slot = 0, left = filter.EntitiesCount; left > 0; slot++)
        {
            if (!occupied[slot]) continue;
            left--;
            if (Matches(slot)) found.Add(ids[slot]);
        }

        foundStructure = filter.Structure;
        return found;
    }

    bool Matches(int slot)
    {
        foreach (var contains in include)
            if (!contains[slot])
                return false;
        foreach (var contains in exclude)
            if (contains[slot])
                return false;
        return true;
    }
}

/// <summary>
/// A walk over all entities that have one component. Make it right before the walk: <see cref="Components"/> is
/// the table's array of that moment.
/// </summary>
public readonly struct EntityFilter<T>(ITable<T> table, EntityStatePool pool) where T : struct, IComponent
{
    public readonly T[] Components = table.RawComponents;

    /// <summary>Calls the action with copies; components are changed through <see cref="Components"/> or their table.</summary>
    public void ForEach(Action<EntityId, T> action)
    {
        var entities = pool.PopEntityIds(table, Constants.DefaultEntityListPoolCapacity);
        table.GetEntities(entities);
        foreach (var entity in entities) action(entity, Components[entity.Index]);
        pool.Return(entities);
    }
}
