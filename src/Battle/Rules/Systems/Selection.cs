using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Systems;

/// <summary>
/// The entities that were found, by a query in slot order: that order breaks every tie. The list is borrowed from the world and
/// goes back at the end of the using block.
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

    /// <summary>All who have the table's component.</summary>
    public static Selection Owners(this ITable table, GameState gameState)
    {
        var entities = gameState.Pool.PopEntityIds(table);
        table.GetEntities(entities);
        return new Selection(gameState.Pool, entities);
    }

    /// <summary>Those of one kind whose bodies are near this one or, if asked, touch it; the newest contact first.</summary>
    public static Selection Contacts(this GameState gameState, PhysicBody body, PhysicBodyOwnerType kind, bool isTouching)
    {
        var entities = gameState.Pool.PopEntityIds(gameState.Physics);
        gameState.Physics.GetContacts(body, kind, entities, isTouching);
        return new Selection(gameState.Pool, entities);
    }

    /// <summary>An empty list for the caller to fill.</summary>
    public static Selection BorrowList(this GameState gameState) => new(gameState.Pool, gameState.Pool.PopEntityIds(gameState));
}
