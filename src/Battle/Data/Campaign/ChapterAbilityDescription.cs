using Kalvo.Engine.Descriptions.Chapters;

namespace Kalvo.Engine.Descriptions.Abilities;

/// <summary>An ability in the pool of a chapter: how many copies the pool holds and who may offer them.</summary>
[Serializable]
public sealed class ChapterAbilityDescription
{
    public ChapterId ChapterId;
    public PlayerPassiveAbility Ability;
    public int Count;
    public bool Demon;
    public bool Angel;
    public bool Roulette;
    public bool LevelUp;
}
