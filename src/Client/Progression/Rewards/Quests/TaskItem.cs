using Game.Net;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>A task of a quest: all that it gives, how far it is, and the button that claims it.</summary>
public sealed class TaskItem : APropertyBindableBehaviour
{
    const float RewardSize = 112;

    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly QuestController quests = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly RpcController rpc = null!;

    QuestTaskDto task = null!;
    int questId, goal;

    public List<LootDescriptor> Rewards { get; private set; } = [];

    public string TaskName => ScriptLocalization.Get($"daily_tasks_{task.Type}{CountInName}");

    public RowState State => task.IsClaimed ? RowState.Done : task.Count >= goal ? RowState.Ready : RowState.Plain;

    int? CountInName => task.Type == TaskType.CompletedDailyQuests ? goal : null;

    public static TaskDescriptor? DescriptorOf(QuestTaskDto task, GameSettings settings) => settings.Tasks.Find(row => row.TaskId == task.TaskId);

    public void Init(QuestTaskDto shown, int questDescriptorId)
    {
        if (DescriptorOf(shown, settings) is not { } descriptor)
            return;

        task = shown;
        questId = questDescriptorId;
        goal = descriptor.Count;
        Rewards = settingsCache.GetLootWithCoefficientByBundle(descriptor.Reward) ?? [];
        MakeBindReadyAndRebindAll();
    }

    public void ClaimTask()
    {
        if (rpc.Connected)
            quests.ClaimTask(questId, task.TaskId);
        else
            errors.ShowNotificationNoNetwork();
    }

    protected override void Build(UiRect root)
    {
        root.AsListRow(() => State, height: 172);
        root.AddRow(8).BindList(() => Rewards, (LootItem cell, LootDescriptor loot) =>
        {
            cell.PreferredSize(RewardSize, RewardSize).Init(loot);
            cell.Marks = task.IsClaimed ? CardMarks.Muted : CardMarks.None;
        });
        root.AddRowTitle(() => TaskName).AddProgressBar(() => (task.Count, goal));
        root.AddClaimButton(() => State, ClaimTask);
    }
}
