using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;

namespace Game;

/// <summary>Who offers the hero abilities.</summary>
public enum TypePassiveAbility { Angel = 0, Devil = 1, Roulette = 2, LevelUp = 3 }

/// <summary>The abilities that were offered last, so that leaving the game in front of a choice does not roll it again.</summary>
public sealed class RandomAbilityModel : ArrayPersistantModel<PlayerPassiveAbility>
{
    const int None = -1;

    PersistenceValueSubscriber<int> lastType = null!, lastChapter = null!;

    public override string PersistanceName => nameof(RandomAbilityModel);

    /// <summary>Whether the stored abilities answer this roll.</summary>
    public bool IsSameRequest(ChapterId chapter, TypePassiveAbility type, int count) =>
        lastChapter.Current == (int)chapter && lastType.Current != None && lastType.Current == (int)type && Values.Length == count;

    public void SetLast(ChapterId chapter, TypePassiveAbility type, IEnumerable<PlayerPassiveAbility> abilities)
    {
        lastChapter.Current = (int)chapter;
        lastType.Current = (int)type;
        Values = [.. abilities];
    }

    public override void Clear()
    {
        base.Clear();
        lastType.Current = None;
        lastChapter.Current = None;
    }

    protected override void OnPreinitialize()
    {
        base.OnPreinitialize();
        lastType = new(Lifetime, PersistenceController[PersistanceName + "_type"], None);
        lastChapter = new(Lifetime, PersistenceController[PersistanceName + "_chapterId"], None);
    }
}
