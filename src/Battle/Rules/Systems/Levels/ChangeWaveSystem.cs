using Kalvo.Engine.Game.Components.Shareds;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Levels;

/// <summary>
/// Releases the waves of a level, at most one in a tick. A wave with a timer comes when the timer before it has run out, even if
/// enemies still fight; any wave comes at once when the room is empty, and what is left of a timer then carries over.
/// </summary>
public sealed class ChangeWaveSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        if (gameState.StateData.IsReadyToOpenDoor)
            return;

        var progress = gameState.Shared.GetComponent<LevelWaveComponent>();
        var waves = gameState.LevelDescription.Waves ?? [];
        if (progress.CurrentWave >= waves.Length)
            return;

        var wave = waves[progress.CurrentWave];
        if (progress.TicksToNextWave <= 0 && wave.SpawnByTimer)
        {
            Release(wave.SpawnDelay);
            progress.TicksToNextWave = wave.SpawnDelay;
        }
        else if (!gameState.IsCleared())
        {
            progress.TicksToNextWave--;
        }
        else
        {
            Release(gameState.DescriptionsProvider.Constants.EnemyWaveSpawnDelay);
        }

        gameState.Shared.SetComponent(progress);

        void Release(int delay)
        {
            foreach (var enemy in wave.Enemies ?? [])
                SpawnHelper.SpawnWaveEnemy(gameState, enemy, delay);
            progress.CurrentWave++;
        }
    }
}
