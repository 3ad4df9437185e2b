using Game.Social;
using Platform;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>The three milestones and the tasks of a competition, as a part of a scrolling column.</summary>
public sealed class CompetitionBoard<TMilestone> : APropertyBindableBehaviour where TMilestone : MilestoneItem, new()
{
    const int MilestoneCount = 3;

    UiRect milestoneColumn = null!;
    TMilestone[] milestones = [];

    public List<IGrouping<CompetitionTaskGroup, CompetitionTaskDescriptor>> TaskCollection { get; private set; } = [];

    /// <summary>After the end no milestone can be reached, and none is shown.</summary>
    public void Fill(CompetitionController competition)
    {
        var shown = competition.IsFinished ? [] : competition.GetMilestones();
        milestoneColumn.Object.Active = shown.Count > 0;
        foreach (var (index, row) in milestones.Index())
        {
            row.Object.Active = index < shown.Count;
            if (index < shown.Count)
                row.Init(competition, shown[index]);
        }

        var groups = competition.GetTasks().GroupBy(task => task.Group);
        TaskCollection = [.. competition is LadderController ? groups.OrderBy(group => group.Key) : groups];
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.Object.Add(new VerticalGroup { Spacing = 14 });
        milestoneColumn = root.AddColumn(14);
        milestones = [.. Enumerable.Range(0, MilestoneCount).Select(_ => milestoneColumn.AddPart<TMilestone>())];
        root.AddHeading(() => ScriptLocalization.Competition_HowToScore);
        root.AddColumn(14)
            .BindList(() => TaskCollection, (CompetitionTaskItem row, IGrouping<CompetitionTaskGroup, CompetitionTaskDescriptor> group) => row.Init(group));
    }
}
