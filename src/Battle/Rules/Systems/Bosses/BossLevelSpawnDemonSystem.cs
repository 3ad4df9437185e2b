using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Bosses;

/// <summary>
/// Brings the demon once a boss is beaten. The client is asked first, and has until the next tick to decline; in a battle without
/// outputs, the demon comes at once.
/// </summary>
public sealed class BossLevelSpawnDemonSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var level = gameState.StateData;
        if (!level.IsReadyToOpenDoor || !IsOffered(gameState))
            return;

        if (gameState.Output.IsGenerate && !level.Flags.IsNeedToSpawnNpcAfterBossRequested())
        {
            gameState.Output.Enqueue<NeedToSpawnNpcAfterBossOutput>();
            level.SetNeedToSpawnNpcAfterBossRequested();
            return;
        }

        if (level.Flags.IsNpcAfterBossGenerated() || gameState.Enemies.Count > 0)
            return;
        if (!NpcHelper.GetSpawnConfigNpcAfterBoss(EnemyType.Demon, gameState, out var demon))
            return;

        foreach (var player in gameState.Players)
        {
            if (gameState.Output.IsGenerate)
                gameState.Output.Enqueue<NpcWillSpawnedOutput>().EnemyType = EnemyType.Demon;

            var index = gameState.Players.Players[player].PlayerIndex;
            var delay = gameState.DescriptionsProvider.Constants.NpcTicksToSpawn;
            SpawnHelper.SpawnNpcWithDelay(gameState, demon.Id, demon.Level, new Point2F(demon.X, demon.Y), index, delay);
            level.SetIsNpcAfterBossGenerated();
        }
    }

    static bool IsOffered(GameState state) =>
        state.Configuration.LevelType == LevelType.Boss
        && state.LevelDescription.Enemies is { Length: > 0 }
        && state.Configuration.Modifiers.SpawnDemon
        && state.LevelDescription.Extra is not { DoNotSpawnNpcAfterBoss: true };
}
