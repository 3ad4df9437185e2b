using Game.UI.Presets;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>A group of tasks with a line for each, the cheapest first. It is the same in all three competitions.</summary>
public sealed class CompetitionTaskItem : APropertyBindableBehaviour
{
    [Inject] readonly CompetitionTaskIconsPreset icons = null!;

    CompetitionTaskGroup group;
    List<CompetitionTaskDescriptor> subTasks = [];

    public string TaskName => ScriptLocalization.Get($"CompetitionTask_{group}");
    public Sprite TaskIcon => icons.GetSprite(group);

    public void Init(IGrouping<CompetitionTaskGroup, CompetitionTaskDescriptor> tasks)
    {
        group = tasks.Key;
        subTasks = [.. tasks.OrderBy(task => task.Points)];
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.Object.Add(new Image { Sprite = Sprite.Of("row/plain") });
        root.Object.Add(new HorizontalGroup { Padding = new Margins(24, 14, 32, 18), Spacing = 24, Alignment = Alignment.Left, Stretches = false });
        root.AddPicture(() => TaskIcon).PreferredSize(104, 104);

        var lines = root.AddColumn(0, Alignment.Left).PreferredSize(0, share: 1);
        lines.AddText(() => TaskName, Theme.Heading with { Size = 38 }, Alignment.Left).PreferredSize(height: 50);
        lines.AddColumn(0).BindList(() => subTasks, (CompetitionSubTaskItem line, CompetitionTaskDescriptor task) => line.Init(task));
    }
}

/// <summary>One thing that earns points.</summary>
public sealed class CompetitionSubTaskItem : APropertyBindableBehaviour
{
    [Inject] readonly GameSettings settings = null!;

    CompetitionTaskDescriptor task = null!;

    /// <summary>The amounts in the texts are the clans' in all three competitions.</summary>
    public string TaskName => string.Format(ScriptLocalization.Get($"CompetitionTask_{task.Type}"), task.Type switch
    {
        CompetitionTaskType.SpentGold => settings.Constants.CvcSpendGoldPerTask,
        CompetitionTaskType.SpentCrystals => settings.Constants.CvcSpendCrystalsPerTask,
        _ => settings.Constants.CvcEarnedXpPerTask,
    });

    public void Init(CompetitionTaskDescriptor shown)
    {
        task = shown;
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.DefaultSize(600, 52);
        root.AddText(() => TaskName, Theme.Note with { Size = 32 }, Alignment.Left).Fill(right: 170);
        root.AddPoints(() => task.Points, Theme.Heading).Anchor(Alignment.Right, 0, -22, 140, 60);
    }
}
