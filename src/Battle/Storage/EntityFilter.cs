using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.ECS.Entities;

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
        foreach (var entity in entities)
            action(entity, Components[entity.Index]);
        pool.Return(entities);
    }
}
