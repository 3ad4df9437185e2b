namespace Kalvo.Engine.Descriptions.Chapters;

/// <summary>The campaign: chapters of missions, missions of steps, steps of levels.</summary>
[Serializable]
public sealed class ChaptersDescriptions
{
    /// <summary>With <see cref="HeadMissionId"/>, where the campaign begins.</summary>
    public ChapterId HeadChapterId;
    public MissionId HeadMissionId;
    public MissionDescription[] Missions = null!;
    public MissionDescription[] Tutorials = null!;

    /// <summary>Searches the campaign's missions, not the tutorials.</summary>
    public MissionDescription? GetMissionById(ChapterId chapterId, MissionId missionId) =>
        Array.Find(Missions, mission => mission.ChapterId == chapterId && mission.MissionId == missionId);

    /// <summary>The entry after the first mission of a chapter, which may be the chapter's second mission.</summary>
    public MissionDescription? GetNextChapter(ChapterId chapterId, ChapterType type)
    {
        var missions = Select(type);
        var index = Array.FindIndex(missions, mission => mission.ChapterId == chapterId);
        return index >= 0 && index + 1 < missions.Length ? missions[index + 1] : null;
    }

    public MissionDescription? First(ChapterType type) => Select(type).MinBy(mission => mission.ChapterId);

    public MissionDescription? Last(ChapterType type) => Select(type).LastOrDefault();

    MissionDescription[] Select(ChapterType type) => type == ChapterType.Default ? Missions : Tutorials;
}

[Serializable]
public sealed class MissionDescription
{
    public ChapterId ChapterId;
    public MissionId MissionId;
    public MissionType Type;
    public string? Description;

    /// <summary>With <see cref="ParentMissionId"/>, the mission after which this one opens.</summary>
    public ChapterId ParentChapterId;
    public MissionId ParentMissionId;

    /// <summary>The chapter whose looks the mission borrows.</summary>
    public ChapterId ViewAsChapterId;
    public ChapterStepDescription[] Steps = null!;
    public EnemyModifierDescription? DefaultModifier;
    public EnemyModifierDescription? BuddyModifier;
    public float ExperiencePercent = 1f;
    public float CoinsPercent = 1f;
    public float WeaponChance;
    public float ArmorChance;
    public float TotemChance;
    public float PetChance;
    public float BuddyWeaponChance;
    public float BuddyArmorChance;
    public float BuddyTotemChance;
    public float BuddyPetChance;

    /// <summary>Levels to clear until the mission is done; steps with a fortune wheel don't count.</summary>
    public int GetLevelCount() => Steps.Where(step => step.Category != ChapterStepCategory.Roulette).Sum(step => step.LevelsToComplete);

    public EnemyModifierDescription GetModifier(PlayType type) => type.Choose(DefaultModifier, BuddyModifier) ?? EnemyModifierDescription.Empty;

    /// <summary>The chapter id that its looks are kept under.</summary>
    public ChapterId GetView() => ViewAsChapterId != ChapterId.Undefined ? ViewAsChapterId : ChapterId;
}

[Serializable]
public sealed class ChapterStepDescription
{
    public static readonly DropDescription[] EmptyDrops = [];

    public int Index;
    public int LevelsToComplete;
    public int EnemyLevel;

    /// <summary>Points that the end of the step grants; above 0 it ends with a level-up.</summary>
    public int LevelUp;
    public int Coins;
    public int Experience;
    public float DropHeartChance;
    public EnemyModifierDescription? DefaultModifier;
    public EnemyModifierDescription? BuddyModifier;
    public ChapterStepCategory Category;

    /// <summary>The levels from which those of the step are drawn.</summary>
    public ChapterLevelDescription[] LevelsDescription = null!;
    public int RouletteId;
    public int RouletteAdvertisingId;
    public DropDescription[]? Drops;
    public DropDescription[]? BuddyDrops;

    public EnemyModifierDescription GetModifier(PlayType type) => type.Choose(DefaultModifier, BuddyModifier) ?? EnemyModifierDescription.Empty;

    public DropDescription[] GetDrop(PlayType type) => type.Choose(Drops, BuddyDrops) ?? EmptyDrops;
}

/// <summary>A range of level ids, both ends included.</summary>
[Serializable]
public sealed class ChapterLevelDescription
{
    public int Begin;
    public int End;

    public bool InRange(int levelId) => Begin <= levelId && levelId <= End;
}

[Serializable]
public sealed class EnemyModifierDescription
{
    public static readonly EnemyModifierDescription Empty = new();

    public float IncreaseEnemyDamagePercent;
    public int IncreaseEnemyDamage;
    public float IncreaseEnemyHpPercent;
    public int IncreaseEnemyHp;
}

static class PlayTypeEx
{
    public static T Choose<T>(this PlayType type, T ordinary, T withBuddy) => type switch
    {
        PlayType.Default => ordinary,
        PlayType.Buddy => withBuddy,
        _ => throw new ArgumentException($"PlayType does not supported: {(int)type}"),
    };
}
