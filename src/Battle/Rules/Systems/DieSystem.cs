using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;

namespace Kalvo.Engine.Game.Systems;

/// <summary>
/// Removes who is marked as dead: enemies, heroes, then bullets. Who is marked after this place in the tick lives on until the
/// next one, so that everything which happens at a death gets to see it.
/// </summary>
public sealed class DieSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        RemoveDead(gameState, gameState.Enemies.Dies);
        RemoveDead(gameState, gameState.Players.Dies);
        RemoveDead(gameState, gameState.Bullets.Dies);
    }

    // Only the death of a bullet tells how it came about.
    static void RemoveDead(GameState gameState, ITable<DieComponent> deaths)
    {
        using var dead = deaths.Owners(gameState);
        foreach (var entity in dead) gameState.Remove(entity, deaths[entity].Hit, deaths[entity].RangeDisappear);
    }
}
