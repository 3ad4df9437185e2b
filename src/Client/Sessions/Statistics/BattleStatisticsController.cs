using Game.Analytics;
using Game.Worlds;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Outputs;

namespace Game.Sessions;

/// <summary>Counts the kills of a stage and the elements that its enemies suffered, for the session's result.</summary>
public sealed class BattleStatisticsController : Controller
{
    [Inject] readonly OutputAnalyticsProxy relay = null!;
    [Inject] readonly WorldViewController view = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly GameSessionModel model = null!;

    BattleStatistics statistics;

    /// <summary>What was counted, with the elements on those who are still alive.</summary>
    public BattleStatistics GetAndReset()
    {
        var counted = view.Actors.Collection.OfType<EnemyActor>().Aggregate(statistics, (sum, enemy) => sum + enemy.ElementalStatistics);
        statistics = default;
        return counted;
    }

    /// <summary>The mission is won, however the player leaves it, and what this room has counted is kept.</summary>
    public void StoreVictory() => model.Change(record => (record.BossWasKilled, record.LastRoomStatistics) = (true, statistics));

    protected override void OnInitialize()
    {
        relay.OnOutput.Subscribe(Lifetime, output =>
        {
            if (output is DeleteOutput deleted && view.Actors.TryGet(deleted.UniqueId, out var actor) && actor is EnemyActor enemy)
                Count(enemy);
        });
        session.SubscribeOnSessionEnded(Lifetime, () => session.SubmitStageResult(new StageSummary { BattleStatistics = GetAndReset() }));
    }

    void Count(EnemyActor enemy)
    {
        statistics += enemy.ElementalStatistics;
        if (enemy.EnemyDescription?.NpcType == NpcType.Enemy)
            statistics.KilledMonsters++;
        if (enemy.EnemyDescription?.NpcType == NpcType.Boss)
            statistics.KilledBosses++;

        // In a boss's room, the first death counts as the boss's. So the content builder lets no other enemy in.
        if (session.ChapterCategory == ChapterStepCategory.Boss)
            statistics = statistics with { KilledMonsters = 0, KilledBosses = 1 };
        if (statistics.KilledBosses > 0)
            StoreVictory();
    }
}
