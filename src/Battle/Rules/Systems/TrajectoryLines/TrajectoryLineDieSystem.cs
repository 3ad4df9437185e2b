using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.TrajectoryLines;

/// <summary>The aim lines of an enemy go with it.</summary>
public sealed class TrajectoryLineDieSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var dying = gameState.Enemies.Dies.Owners(gameState);
        foreach (var enemy in dying)
            FollowTargetHelper.ClearLines(gameState, gameState.Enemies.StateBehaviour[enemy].TrajectoryRoot);
    }
}
