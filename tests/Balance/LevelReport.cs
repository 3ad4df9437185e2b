using Kalvo.Engine.Descriptions.Chapters;
using Simulation;

namespace Balance;

/// <summary>Every level by itself, with the gear of its mission and the perks that are usual by then.</summary>
static class LevelReport
{
    const int Tries = 3, MostSeconds = 60, MostBossSeconds = 90;

    /// <summary>A lost or slow level gets two more seeds; the last try counts.</summary>
    public static List<LevelResult> Play(PlayableContent content) => Cores.Map(content.Levels.Index(), job =>
    {
        var result = Play(content, job.Item, job.Index);
        for (var tried = 1; tried < Tries && !IsCleared(result); tried++)
            result = Play(content, job.Item, -(job.Index * Tries + tried));
        return result;
    });

    public static LevelResult Play(PlayableContent content, GameLevel level, int seed) =>
        new MissionRun(content, level.Mission, content.HeroOf(level.Mission), seed).PlayOnly(level);

    public static bool IsFine(LevelResult result) => IsCleared(result) && result.Faults.Count == 0;

    public static string Line(PlayableContent content, LevelResult result) =>
        $"{result.Level.Path,-30} {content.RoomOf(result.Level),-18} {(result.IsWon ? "won" : $"lost to {result.LastAttacker}")} in {result.Seconds,2:0} s, "
        + $"{result.HealthLost,4:0%} of the health lost: {string.Join("; ", result.Faults.Prepend(Tally.Shares(result.Wounds)))}";

    static bool IsCleared(LevelResult result) =>
        result.IsWon && result.Seconds <= (result.Level.Step.Category == ChapterStepCategory.Boss ? MostBossSeconds : MostSeconds);
}
