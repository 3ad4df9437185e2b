using System.Collections;

namespace Game.Worlds;

/// <summary>A queue of records on the device: a list of ids under one key, and each record under a key of its own.</summary>
public abstract class ResultStorage<T> : Controller, IEnumerable<(int Id, T Item)> where T : class
{
    const string Key = "SessionResultStorage";

    [Inject] readonly PersistenceController persistenceController = null!;
    [Inject] readonly PersistenceConverter converter = null!;

    readonly OrderedDictionary<int, T> values = [];

    /// <returns>Its id.</returns>
    public int Add(T item)
    {
        var id = values.Count > 0 ? values.GetAt(values.Count - 1).Key : 0;
        while (values.ContainsKey(id))
            id++;

        // The record goes first: if the game ends between the two, no id leads to the text of an earlier record.
        Store(id, item);
        StoreIds();
        return id;
    }

    /// <summary>The record's text stays until its id is used again.</summary>
    public void Take(int id)
    {
        values.Remove(id);
        StoreIds();
    }

    public void MoveToEnd(int id)
    {
        if (!values.Remove(id, out var item))
            return;

        values.Add(id, item);
        StoreIds();
    }

    public IEnumerator<(int Id, T Item)> GetEnumerator() => values.Select(entry => (entry.Key, entry.Value)).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected bool Contains(int id) => values.ContainsKey(id);

    protected void Store(int id, T item)
    {
        values[id] = item;
        Node(id).StringValue = converter.Serialize(item);
    }

    protected override void OnPreinitialize()
    {
        foreach (var id in StoredJson.Read<int[]>(persistenceController[Key].StringValue) ?? [])
            if (StoredJson.Read<T>(Node(id).StringValue) is { } item)
                values[id] = item;
    }

    Persistence Node(int id) => persistenceController[$"{Key}_{id}"];

    void StoreIds() => persistenceController[Key].StringValue = converter.Serialize(values.Keys);
}

public abstract class EditableResultStorage<T> : ResultStorage<T> where T : class
{
    /// <summary>False, and nothing stored, for an id that isn't there.</summary>
    public bool UpdateElement(int id, T item)
    {
        if (!Contains(id))
            return false;

        Store(id, item);
        return true;
    }
}

/// <summary>The results of finished sessions that the server has not confirmed yet.</summary>
public sealed class SessionResultStorage<T> : EditableResultStorage<T> where T : class;
