using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems;

/// <summary>
/// Removes who is marked as dead: enemies, heroes, then bullets. Who is marked after this place in the tick lives on until the
/// next one, so that everything which happens at a death gets to see it.
/// </summary>
public sealed class DieSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> bulletMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => bulletMatcher = state.Bullets.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var dead = gameState.Pool.PopEntityIds(this);
        gameState.Enemies.Dies.GetEntities(dead);
        gameState.Players.Dies.GetEntities(dead);
        foreach (var entity in dead) gameState.Remove(entity);
        gameState.Pool.Return(dead);

        using var bullets = bulletMatcher.Select(gameState, out var filter);
        foreach (var bullet in bullets)
        {
            var die = filter.Dies[bullet.Index];
            gameState.Remove(bullet, die.Hit, die.RangeDisappear);
        }
    }

    public sealed class Filter
    {
        public DieComponent[] Dies = null!;
    }
}

public static class RemoveEx
{
    /// <summary>Deletes an entity and tells the views.</summary>
    public static void Remove(this GameState gameState, EntityId entity, bool isHit = false, bool isOutOfRange = false)
    {
        gameState.DeleteEntity(entity);
        if (!gameState.Output.IsGenerate) return;

        var output = gameState.Output.Enqueue<DeleteOutput>();
        (output.UniqueId, output.Hit, output.RangeDisappear) = (entity, isHit, isOutOfRange);
    }
}
