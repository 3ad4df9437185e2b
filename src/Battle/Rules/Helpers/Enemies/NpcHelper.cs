using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Providers;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>The character that appears after a boss, and its place.</summary>
public static class NpcHelper
{
    public static Point2F GetSpawnNpcAfterBoss(EnemyType enemyType, DescriptionsProvider descriptions, int levelWidth, int levelHeight)
    {
        var constants = descriptions.Constants;
        var offset = enemyType == EnemyType.Roulette ? constants.RouletteYOffset : constants.DemonYOffset;
        return new Point2F(constants.NpcSpawnX, levelHeight - offset);
    }

    /// <summary>False when there is no character of that type.</summary>
    public static bool GetSpawnConfigNpcAfterBoss(EnemyType enemyType, GameState state, out AddEnemyConfig config)
    {
        config = default;
        var candidates = state.Pool.PopList<EnemyDescription>(4);
        state.DescriptionsProvider.GetEnemies(enemyType, candidates);
        if (candidates.Count > 0)
        {
            var position = GetSpawnNpcAfterBoss(enemyType, state.DescriptionsProvider, state.Width, state.Height);
            config = new AddEnemyConfig { Id = candidates[0].Id, X = position.X, Y = position.Y };
        }

        var found = candidates.Count > 0;
        state.Pool.PushList(candidates);
        return found;
    }
}
