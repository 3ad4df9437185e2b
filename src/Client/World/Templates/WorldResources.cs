using Game.Presets;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using Platform.Models;

namespace Game.Worlds.ViewTemplates;

/// <summary>Names what a world loads by its path. Nothing is built here: each template is, when it is first asked for.</summary>
public static class WorldResources
{
    /// <summary>The room style of each place, by the chapter id that its looks have.</summary>
    public static readonly IReadOnlyDictionary<ChapterId, string> RoomStyles = new Dictionary<ChapterId, string>
    {
        [ChapterId.Tutorial] = "meadow",
        [ChapterId.Chapter1] = "meadow",
        [ChapterId.Chapter1.ViewOf(ChapterPlace.Evening)] = "meadow-evening",
        [ChapterId.Chapter1.ViewOf(ChapterPlace.Night)] = "meadow-night",
        [ChapterId.Chapter1.ViewOf(ChapterPlace.Dungeon)] = "mine",
        [ChapterId.Chapter2] = "swamp",
        [ChapterId.Chapter2.ViewOf(ChapterPlace.Evening)] = "swamp-evening",
        [ChapterId.Chapter2.ViewOf(ChapterPlace.Night)] = "swamp-night",
        [ChapterId.Chapter2.ViewOf(ChapterPlace.Dungeon)] = "sunken-vault",
        [ChapterId.Chapter3] = "forge",
        [ChapterId.Chapter3.ViewOf(ChapterPlace.Evening)] = "forge-evening",
        [ChapterId.Chapter3.ViewOf(ChapterPlace.Night)] = "forge-night",
        [ChapterId.Chapter3.ViewOf(ChapterPlace.Dungeon)] = "mint",
    };

    /// <summary>Any figure can be an enemy's view. Called again when bundles have brought more of them.</summary>
    public static void RegisterFigures()
    {
        var paths = new ResourcesPath();
        foreach (var figure in ModelBook.Standard.Names)
            EnemyTemplates.Register(paths.GetEnemy(figure), figure);
    }

    public static void Register()
    {
        var paths = new ResourcesPath();
        HeroTemplates.Register(paths);
        RegisterFigures();

        Resources.BuiltIn.Put(paths.BulletsPresetPath, BulletsPreset.Standard());
        Resources.BuiltIn.Put(paths.DamageTargetPresetPath, new DamageTargetPreset());
        Resources.BuiltIn.Put(paths.PointAttackPresetPath, PointAttackPreset.Standard());
        Resources.BuiltIn.Put(paths.TrajectoryLinesPresetPath, TrajectoryLinesPreset.Standard());

        // Chapters that look alike share a preset. So they also share the environment, which a world leaves to the next.
        foreach (var chapters in RoomStyles.GroupBy(chapter => chapter.Value, chapter => chapter.Key))
        {
            var preset = LevelPreset.Standard(chapters.Key);
            foreach (var chapter in chapters)
                foreach (var type in Enum.GetValues<MissionType>())
                    Resources.BuiltIn.Put(paths.GetChapterPreset(new MissionDescription { ChapterId = chapter, Type = type }), preset);
        }
    }
}
