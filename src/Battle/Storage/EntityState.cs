using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.ECS;

/// <summary>
/// The registry of a battle world: it owns the managers, numbers the entities and sends each id to its manager.
/// The n-th registered manager has the number n, counted from 0.
/// </summary>
public class EntityState : EntityManager.EntityStateBase
{
    readonly Dictionary<Type, ManagerWrapper> map = [];
    readonly EntityManager?[] managers = new EntityManager?[Constants.EntityManagersCapacity];
    int lastId;

    public SharedComponentTable Shared { get; } = new();

    public EntityStatePool StatePool { get; } = new();

    public T RegisterManager<T>(T manager) where T : EntityManager
    {
        if (map.Count == managers.Length)
            throw new IndexOutOfRangeException();
        map.Add(typeof(T), new ManagerWrapper((short)map.Count, manager));
        managers[map.Count - 1] = manager;
        return manager;
    }

    public EntityId CreateEntity<T>() where T : EntityManager
    {
        var wrapper = map[typeof(T)];
        return CreateEntity(++lastId, wrapper.ManagerId, wrapper.Manager);
    }

    /// <summary>Deletes the entity's components, table by table, and frees its slot.</summary>
    public void DeleteEntity(EntityId entity) => DeleteEntity(entity, Owner(entity));

    public bool Contains(EntityId entity) => Owner(entity).Contains(entity);

    public EntityManager? GetManager(EntityId entity) => managers[entity.ManagerId];

    public T GetManagerByGeneric<T>() where T : EntityManager => (T)map[typeof(T)].Manager;

    public short GetManagerId<T>() where T : EntityManager => map[typeof(T)].ManagerId;

    internal virtual void AddTo(StateHash hash)
    {
        hash.Add(lastId);
        Shared.AddTo(hash);
        for (var i = 0; i < map.Count; i++)
            managers[i]!.AddTo(hash);
    }

    EntityManager Owner(EntityId entity) =>
        managers[entity.ManagerId] ?? throw new InvalidOperationException("No manager owns " + entity);

    readonly record struct ManagerWrapper(short ManagerId, EntityManager Manager);
}
