using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;

namespace ContentBuilder.Campaign;

readonly record struct MissionNumber(int Chapter, int Mission)
{
    /// <summary>Where the campaign begins.</summary>
    public static readonly MissionNumber First = new(1, 1);

    public static MissionNumber Read(string word, Place place) =>
        word.Split('/') is [var first, var second] && int.TryParse(first, out var chapter) && int.TryParse(second, out var mission)
        && chapter is >= 1 and <= (int)ChapterId.Chapter62 && mission is >= 1 and <= (int)MissionId.Mission99
            ? new(chapter, mission)
            : throw new ContentException(place, $"\"{word}\" is no mission; write CHAPTER/MISSION, from 1/1 to 62/99");

    public override string ToString() => Chapter == (int)ChapterId.Tutorial ? $"tutorial {Mission}" : $"{Chapter}/{Mission}";
}

/// <summary>The kinds of steps, each with the letter that authors write for it.</summary>
enum StepKind
{
    Fight = 'S',
    Angel = 'A',
    Wheel = 'W',
    Boss = 'B',
}

/// <summary>One room of a mission, drawn from a few layouts.</summary>
/// <param name="Only">The enemies that fill the rooms in place of the mission's: a new kind comes alone at first.</param>
/// <param name="Health">A share that the enemies of this step have more; the same goes for <paramref name="Damage"/>.</param>
sealed record StepPlan(
    int Index, StepKind Kind, ChapterStepCategory Category, Room[] Rooms, EnemyDescription[]? Only, float Health, float Damage, Place Place)
{
    public bool IsFight => Kind is StepKind.Fight or StepKind.Boss;
}

/// <summary>What the balance report should find: the chance to win at once, and how long that takes.</summary>
sealed record MissionAim(double FirstTry, int Seconds);

/// <summary>A mission, dungeon or tutorial as it was written.</summary>
sealed class MissionPlan(MissionNumber number, MissionType type)
{
    public MissionNumber Number => number;
    public MissionType Type => type;
    public bool IsTutorial => number.Chapter == (int)ChapterId.Tutorial;

    /// <summary>What it shares with other missions; tutorials have none.</summary>
    public ChapterPlan? Chapter { get; set; }

    public MissionNumber? After { get; set; }
    public int EnemyLevel { get; set; }
    public int Coins { get; set; }
    public int Experience { get; set; }
    public MissionAim? Aim { get; set; }

    /// <summary>Shares that all its enemies have more, to tune it between two enemy levels.</summary>
    public float Health { get; set; }

    /// <inheritdoc cref="Health"/>
    public float Damage { get; set; }

    /// <summary>The character who comes when the last fight is over.</summary>
    public EnemyDescription? End { get; set; }

    public StepPlan[] Steps { get; set; } = [];

    /// <summary>The indexes of the steps that end with a perk.</summary>
    public int[] LevelUps { get; set; } = [];

    /// <summary>For each role the enemies that take turns in it.</summary>
    public Dictionary<char, EnemyDescription[]> Kinds { get; } = [];
}
