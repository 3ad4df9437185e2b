using Kalvo.Engine.Descriptions.Chapters;

namespace Game.Extensions;

public static class LevelDescriptionsExtensions
{
    /// <summary>The ids of all levels that a mission may bring, in ascending order.</summary>
    public static int[] GetLevelIds(this MissionDescription mission) => LevelIds(mission.Steps);

    public static int[] GetLevelIds(this MissionDescription mission, ChapterStepCategory category) =>
        LevelIds(mission.Steps.Where(step => step.Category == category));

    public static IEnumerable<int> GetRange(this ChapterLevelDescription levels) => Enumerable.Range(levels.Begin, levels.End - levels.Begin + 1);

    static int[] LevelIds(IEnumerable<ChapterStepDescription> steps) =>
        [.. steps.SelectMany(step => step.LevelsDescription).SelectMany(GetRange).Distinct().Order()];
}
