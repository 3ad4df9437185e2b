using Server.Storage;
using Settings.Game;

namespace Server;

/// <summary>Something that a <see cref="UnitOfWork"/> loads once and saves at its end, such as a player or a clan.</summary>
interface IEntity
{
    /// <summary>Writes it, but only if it has changed: any write makes the call one whose answer is stored.</summary>
    void Save();

    /// <summary>What was saved can't be undone any more.</summary>
    void OnCommitted() { }
}

/// <summary>
/// One transaction with one point in time. It hands out a single object for each entity, however often that is asked for, and saves them all at its end.
/// <see cref="ServerContext.Run"/> makes one for each call.
/// </summary>
sealed class UnitOfWork(ServerContext context, DateTime now)
{
    readonly OrderedDictionary<(Type, ObjectId), IEntity> entities = [];

    public ServerContext Context => context;
    public Database Database => context.Database;
    public GameSettings Settings => context.Settings;
    public DateTime Now => now;

    /// <summary>Identifies a call, with all its resends; null for a call without an id, and outside calls.</summary>
    public string? CallKey { get; init; }

    /// <summary>The entity with this id; <paramref name="load"/> reads it the first time, or gives null when there is none.</summary>
    public T? Find<T>(ObjectId id, Func<T?> load) where T : class, IEntity =>
        FindLoaded<T>(id) ?? (load() is { } entity ? Add(id, entity) : null);

    public T? FindLoaded<T>(ObjectId id) where T : class, IEntity => (T?)entities.GetValueOrDefault((typeof(T), id));

    /// <summary>Takes in a new entity, to be saved with the others.</summary>
    public T Add<T>(ObjectId id, T entity) where T : class, IEntity
    {
        entities.Add((typeof(T), id), entity);
        return entity;
    }

    /// <summary>
    /// Runs <paramref name="action"/> and saves all entities, or undoes everything when something throws. If a row of any table was written,
    /// <paramref name="onChanged"/> runs last in the same transaction.
    /// </summary>
    public T Commit<T>(Func<UnitOfWork, T> action, Action<UnitOfWork, T>? onChanged = null)
    {
        var changesBefore = Database.TotalChanges;
        var result = Database.InTransaction(() =>
        {
            var result = action(this);

            // By index, since saving one entity may load another.
            for (var i = 0; i < entities.Count; i++)
                entities.GetAt(i).Value.Save();
            if (Database.TotalChanges != changesBefore)
                onChanged?.Invoke(this, result);
            return result;
        });
        if (Database.TotalChanges != changesBefore)
            context.Trouble = null;
        foreach (var entity in entities.Values)
            entity.OnCommitted();
        return result;
    }
}
