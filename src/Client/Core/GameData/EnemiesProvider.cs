using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Providers;
using Platform;

namespace Game.Descriptions;

/// <summary>Lists all enemies that a level can bring into play: those in the room, those of its waves, and those that they call.</summary>
public sealed class EnemiesProvider
{
    public List<EnemyDescription> GetEnemies(LevelDescription level, DescriptionsProvider provider)
    {
        var (seen, result) = (new HashSet<int> { 0 }, new List<EnemyDescription>());
        foreach (var enemy in level.Enemies ?? [])
            Add(enemy.Id);
        foreach (var enemy in (level.Waves ?? []).SelectMany(wave => wave.Enemies ?? []))
            Add(enemy.Id);
        return result;

        void Add(int id)
        {
            if (!seen.Add(id))
                return;
            if (provider.GetEnemy(id) is not { } enemy)
            {
                Log.Write(LogType.Error, $"ENEMY NOT FOUND id:{id}");
                return;
            }

            result.Add(enemy);
            foreach (var called in enemy.CallDuringGameplay?.Enemies ?? [])
                Add(called.Id);
            foreach (var called in enemy.CallAfterDeath?.Enemies ?? [])
                Add(called.Id);
        }
    }
}
