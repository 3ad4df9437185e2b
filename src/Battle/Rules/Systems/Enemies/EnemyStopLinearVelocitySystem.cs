using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Systems.Enemies;

/// <summary>A push, such as an arrow's, moves an enemy for one step only.</summary>
public sealed class EnemyStopLinearVelocitySystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        foreach (var enemy in gameState.Enemies)
            if (gameState.Enemies.Physics.TryGet(enemy, out var physic))
                gameState.Physics.SetLinearVelocity(physic.Body, Point2F.Zero);
    }
}
