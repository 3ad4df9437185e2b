namespace Kalvo.Engine.ECS.Entities;

/// <summary>The two halves of every query, for code that keeps no <see cref="Matcher{T}"/>.</summary>
public static class Matcher
{
    /// <summary>Points the array fields of a query object at the manager's present component arrays.</summary>
    public static void Fill<T>(T query, TypeDescriptor descriptor, EntityManager.EntityFilter filter) where T : class
    {
        foreach (var field in descriptor.Descriptors)
            field.SetFieldValue(query, filter.Tables[field.ComponentIndex]!.GetComponents());
    }

    /// <summary>Appends the ids of all matching entities, in slot order.</summary>
    public static void GetEntities(EntityList result, TypeDescriptor descriptor, EntityManager.EntityFilter filter)
    {
        var first = result.Count;
        var (ids, occupied) = (filter.Entities, filter.HasEntities);
        for (int slot = 0, left = filter.EntitiesCount; left > 0; slot++)
        {
            if (!occupied[slot])
                continue;

            result.Add(ids[slot]);
            left--;
        }

        var found = result.Items.AsSpan(first, result.Count - first);
        foreach (var table in descriptor.IncludeTypes)
            found = Sift(found, filter.Tables[table]!.GetContains(), wanted: true);
        foreach (var table in descriptor.ExcludeTypes)
            found = Sift(found, filter.Tables[table]!.GetContains(), wanted: false);
        result.Truncate(first + found.Length);
    }

    /// <summary>Moves the entities that have a component, or those that lack it, to the front, and returns that part.</summary>
    static Span<EntityId> Sift(Span<EntityId> entities, bool[] contains, bool wanted)
    {
        var kept = 0;
        foreach (var entity in entities)
            if (contains[entity.Index] == wanted)
                entities[kept++] = entity;
        return entities[..kept];
    }
}

/// <summary>
/// A query that a system keeps for the whole battle. It searches again only when an entity or a component came or went.
/// The arrays of the returned query object are the tables' own: index them by the slot of an id, and ask again after an entity
/// was created, since a growing table replaces its array.
/// </summary>
public sealed class Matcher<T>(T query, TypeDescriptor descriptor, EntityManager.EntityFilter filter) where T : class
{
    QueryResult found = new();

    /// <summary>The id array that the manager had at the last fill: it is replaced exactly when the tables' arrays are.</summary>
    EntityId[]? filledFor;
    int foundStructure = -1;

    /// <inheritdoc cref="Matcher.Fill"/>
    public T Fill()
    {
        if (filledFor == filter.Entities)
            return query;

        Matcher.Fill(query, descriptor, filter);
        filledFor = filter.Entities;
        return query;
    }

    /// <inheritdoc cref="Matcher.GetEntities"/>
    public T GetEntities(EntityList result)
    {
        result.AddRange(Find().Items.AsSpan(0, found.Count));
        return Fill();
    }

    /// <summary>
    /// Finds the ids without copying them, to be read only and given back to the pool like any borrowed list. Until then the list stays
    /// as it is, even when entities come or go.
    /// </summary>
    public EntityList Lend(out T arrays)
    {
        arrays = Fill();
        return Find().Lend();
    }

    public bool Any() => Find().Count > 0;

    QueryResult Find()
    {
        if (foundStructure == filter.Structure)
            return found;

        if (found.IsLent)
            found = new();
        else
            found.Clear();
        Matcher.GetEntities(found, descriptor, filter);
        foundStructure = filter.Structure;
        return found;
    }
}
