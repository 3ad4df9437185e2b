using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.Game.Systems;

/// <summary>
/// The entities that a query found, in slot order: that order breaks every tie. The list is borrowed from the world and goes
/// back at the end of the using block.
/// </summary>
public readonly ref struct Selection(GamePool pool, EntityList entities) : IDisposable
{
    public EntityList Entities => entities;

    public int Count => entities.Count;

    public ReadOnlySpan<EntityId>.Enumerator GetEnumerator() => new ReadOnlySpan<EntityId>(entities.Items, 0, entities.Count).GetEnumerator();

    public void Dispose() => pool.Return(entities);
}

public static class SelectionEx
{
    /// <param name="filter">the component arrays of the query, to be indexed by the entities' slots; stale once an entity was made</param>
    public static Selection Select<T>(this Matcher<T> matcher, GameState gameState, out T filter) where T : class
    {
        var entities = matcher.Lend(out filter);
        return new Selection(gameState.Pool, entities);
    }

    public static Selection Select<T>(this Matcher<T> matcher, GameState gameState) where T : class => matcher.Select(gameState, out _);
}
