using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;

namespace Kalvo.Engine.Game.Systems;

/// <summary>
/// Removes all that are marked as dead: enemies, heroes, then bullets. What is marked later in a tick lives on until the next tick, so that
/// everything which happens at a death gets to see it.
/// </summary>
public sealed class DieSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        StopSparingDead(gameState);
        RemoveDead(gameState, gameState.Enemies.Dies);
        RemoveDead(gameState, gameState.Players.Dies);
        RemoveDead(gameState, gameState.Bullets.Dies);
    }

    // A bullet spares the enemy it came from by the index of its body, and that index goes to the next new body.
    static void StopSparingDead(GameState gameState)
    {
        var bullets = gameState.Bullets.Bullets.RawComponents;
        using var dead = gameState.Enemies.Dies.Owners(gameState);
        foreach (var enemy in dead)
        {
            var body = gameState.Enemies.Physics[enemy].Body.Index;
            foreach (var bullet in gameState.Bullets)
                if (bullets[bullet.Index].IgnoreBody == body)
                    bullets[bullet.Index].IgnoreBody = 0;
        }
    }

    // Only the death of a bullet tells how it came about.
    static void RemoveDead(GameState gameState, ITable<DieComponent> deaths)
    {
        using var dead = deaths.Owners(gameState);
        foreach (var entity in dead)
            gameState.Remove(entity, deaths[entity].Hit, deaths[entity].RangeDisappear);
    }
}
