using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Enemies;

/// <summary>Reports the positions of enemies that a rule has moved, not the physics.</summary>
public sealed class EnemyInvalidPositionSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        if (!gameState.Output.IsGenerate)
            return;

        using var moved = gameState.Enemies.InvalidPositions.Owners(gameState);
        foreach (var enemy in moved)
            PositionHelper.ReportMove(gameState, enemy, gameState.Enemies.Positions[enemy].Position);
        gameState.Enemies.InvalidPositions.DeleteAll();
    }
}
