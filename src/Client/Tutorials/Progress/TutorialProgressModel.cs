using System.Collections;

namespace Game.Tutorials;

/// <summary>The parts of the tutorial in their order. The value is the part's base in the stage number that the server stores.</summary>
public enum TutorialProgressSection
{
    Undefined = -1,
    Battle1 = 0,
    WearWeapon = 100,
    EnterSecondBattle = 200,
    Battle2 = 300,
    TalentUpgrade = 400,
    WearArmorAndUpgradeWeapon = 500,
    Bank = 800,
    Fuse = 900,
    Finish = 10000,
}

/// <param name="Step">How many steps of a section are done; below 100.</param>
public readonly record struct TutorialStepData(int Step, bool IsFinished = false)
{
    public static implicit operator TutorialStepData(int step) => new(step);
    public static implicit operator int(TutorialStepData data) => data.Step;

    public override string ToString() => $"Step: {Step}, IsFinished: {IsFinished}";
}

/// <summary>The progress of each section, and the one number that stands for all of it: a section's base plus the steps done in it.</summary>
public sealed class TutorialProgressModel : IEnumerable<KeyValuePair<TutorialProgressSection, TutorialStepData>>
{
    const int StepsInSection = 100;

    public static readonly TutorialProgressSection[] SectionArray = [.. Enum.GetValues<TutorialProgressSection>().Order()];

    readonly SortedDictionary<TutorialProgressSection, TutorialStepData> sections = [];

    public TutorialStepData this[TutorialProgressSection section]
    {
        get => sections.GetValueOrDefault(section);
        set => sections[section] = value;
    }

    /// <summary>The stage number. A finished section counts as the beginning of the next.</summary>
    public int MaxStep
    {
        get
        {
            var (section, data) = sections.LastOrDefault(entry => entry.Value.Step > 0 || entry.Value.IsFinished);
            return data.IsFinished && section != SectionArray[^1] ? (int)SectionArray.First(next => next > section) : (int)section + data.Step;
        }
    }

    /// <summary>The section with this base, else the beginning of the next one. Beyond the last, the tutorial is finished.</summary>
    public static TutorialProgressSection ToProgressSection(int sectionBase, ref int step)
    {
        var section = SectionArray.FirstOrDefault(one => (int)one >= sectionBase, TutorialProgressSection.Finish);
        if ((int)section > sectionBase)
            step = 0;
        if ((int)section < sectionBase)
            step = Math.Max(step, 1);
        return section;
    }

    public void RestoreProgress(int stage)
    {
        sections.Clear();
        if (stage < 0)
            return;

        var step = stage % StepsInSection;
        var current = ToProgressSection(stage - step, ref step);
        foreach (var section in SectionArray.Where(section => section < current))
            sections[section] = new(0, IsFinished: true);
        sections[current] = new(step, IsFinished: current == TutorialProgressSection.Finish && step > 0);
    }

    public IEnumerator<KeyValuePair<TutorialProgressSection, TutorialStepData>> GetEnumerator() => sections.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
