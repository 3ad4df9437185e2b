/*
 * Supplies the small world that the storage tests share: an entity state with a single manager,
 * whose three tables hold two components with data and one without fields, and whose table of
 * places can be given a hook.
 */
using Kalvo.Engine.ECS;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;

namespace Battle.Tests.Storage;

record struct Place(int X, int Y) : IComponent;

record struct Speed(int Value) : IComponent;

struct Sleeping : IComponent;

class Things : EntityManager
{
    public readonly ITable<Place> Places;
    public readonly ITable<Speed> Speeds;
    public readonly ITable<Sleeping> Sleepers;

    public Things(EntityState state, TableHook<Place>? hook = null) : base(state)
    {
        Places = RegisterTable(hook);
        Speeds = RegisterTable<Speed>();
        Sleepers = RegisterTable<Sleeping>();
    }
}

/// <summary>A world with one manager.</summary>
class StorageWorld : EntityState
{
    public readonly Things Things;

    public StorageWorld(TableHook<Place>? hook = null) => Things = RegisterManager(new Things(this, hook));

    /// <summary>
    /// The spread runs the query at once, so the entities exist on return.
    /// </summary>
    public EntityId[] Create(int count) => [.. Enumerable.Range(0, count).Select(_ => CreateEntity<Things>())];
}
