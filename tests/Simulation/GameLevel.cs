using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Providers;

namespace Simulation;

/// <summary>One layout of one step of a mission.</summary>
public sealed record GameLevel(MissionDescription Mission, ChapterStepDescription Step, int Layout)
{
    /// <summary>Where it lies in the level pack.</summary>
    public string Path => $"{Mission.ChapterId}/{Mission.MissionId}/{Step.Category}/{Layout}";

    public static IEnumerable<GameLevel> AllIn(ChaptersDescriptions chapters) =>
        from mission in chapters.Tutorials.Concat(chapters.Missions)
        from step in mission.Steps
        from level in AllIn(mission, step)
        select level;

    public static IEnumerable<GameLevel> AllIn(MissionDescription mission, ChapterStepDescription step) =>
        from range in step.LevelsDescription
        from layout in Enumerable.Range(range.Begin, range.End - range.Begin + 1)
        select new GameLevel(mission, step, layout);

    /// <summary>The battle as the game sets it up when no advert is ready, with the hero at the start.</summary>
    public EngineConfiguration Configure(BundleDescription bundle, DescriptionsProvider descriptions, PlayerDescription player, int seed)
    {
        var level = bundle.LevelPack.Read(Path) ?? throw new ArgumentException($"There is no level {Path}");
        var playType = player.Buddies is [_, ..] ? PlayType.Buddy : PlayType.Default;
        EnemyModifierDescription[] modifiers = [Step.GetModifier(playType), Mission.GetModifier(playType)];
        player.X = level.Size.X / 2f;
        player.Y = 0.5f;
        return new EngineConfiguration
        {
            Environment = EngineEnvironment.Client,
            RandomSeed = seed,
            LevelDescription = level,
            Providers = descriptions,
            PlayersDescription = [player],
            PlayType = playType,
            DropProvider = new DropProvider(Step.GetDrop(playType)),
            LevelType = Step.Category switch
            {
                ChapterStepCategory.Boss => LevelType.Boss,
                ChapterStepCategory.Angels => LevelType.Angles,
                _ => LevelType.Stage,
            },
            Modifiers = new LevelModifiers
            {
                EnemyLevel = Step.EnemyLevel,
                IncreaseEnemyDamagePercent = modifiers.Sum(modifier => modifier.IncreaseEnemyDamagePercent),
                IncreaseEnemyHpPercent = modifiers.Sum(modifier => modifier.IncreaseEnemyHpPercent),
                DoNotSpawnNpc = true,
                CoinsPercent = Mission.CoinsPercent,
                ExperiencePercent = Mission.ExperiencePercent,
                Coins = Step.Coins,
                Experience = Step.Experience,
                DropHeartChance = Step.DropHeartChance,
                IsCanExitWithoutEnterDoor = Step == Mission.Steps[^1],
            },
        };
    }
}
