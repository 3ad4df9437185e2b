using Game.Net;
using Platform;
using Settings.Game;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game;

/// <summary>One of the player's quests, with what can be claimed of it.</summary>
public sealed class QuestDataItem
{
    public QuestDto CurrentQuest = null!;
    public List<QuestTaskDto> CurrentTaskDtos = [];

    /// <summary>A task is complete and not claimed.</summary>
    public bool CanClaimTask;

    /// <summary>All tasks are complete, claimed or not, and the quest's own reward still waits.</summary>
    public bool CanClaimQuest;
}

/// <summary>The daily, weekly and monthly quests. The list is fetched anew when the server reports a change, when the day ends and after each claim.</summary>
public sealed class QuestController : Controller
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly ServerChangesController changes = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly EquipmentRewardController equipmentRewards = null!;

    Signal onQuestChange = null!;

    /// <summary>What is being claimed: tasks with their quest, and quests alone.</summary>
    readonly HashSet<(int Quest, int? Task)> claims = [];

    public List<QuestDataItem> QuestItems { get; } = [];

    /// <summary>Fires whenever the list has been fetched.</summary>
    public ISignalSubsribe OnQuestChange => onQuestChange;

    public bool HaveUnclaimedQuests => QuestItems.Exists(item => item.CanClaimQuest || item.CanClaimTask);

    /// <summary>The time until the next day's quests, as a text; none before the first list.</summary>
    public string? DailyQuestTimer => timers.GetTimerValueInString(TypeFormatTime.Hours, TimerKind.DailyQuest, shortFormat: true);

    /// <param name="callback">Told whether the list came. If not, it comes later.</param>
    public void GetQuests(Action<bool>? callback = null) => rpc.RequestState(new QuestDataRequest(), () => GetQuests()).Subscribe(result =>
    {
        if (result.Result?.QuestsData is not { } data)
        {
            callback?.Invoke(false);
            return;
        }

        timers.AddTimer(new TimerInfo(TimerKind.DailyQuest, data.NextQuestUpdateTimeUtc));
        QuestItems.Clear();
        QuestItems.AddRange((data.Quests ?? []).Select(NewItem));
        callback?.Invoke(true);
        onQuestChange.Fire();
    });

    /// <summary>None without a connection, or while this task is being claimed.</summary>
    public IAsyncResponse<QuestTaskClaimResponse>? ClaimTask(int questId, int taskId)
    {
        if (!rpc.Connected || !claims.Add((questId, taskId)))
            return null;

        var answer = rpc.Rpc.Request(new QuestTaskClaimRequest { TaskId = taskId, QuestDescriptorId = questId });
        answer.Subscribe(result => equipmentRewards.ShowCreated(result.Result?.InventoryDelta));
        return Follow(answer, questId, taskId);
    }

    /// <summary>None while this quest is being claimed.</summary>
    public IAsyncResponse<QuestClaimResponse>? ClaimQuest(int questId) =>
        claims.Add((questId, null)) ? Follow(rpc.Rpc.Request(new QuestClaimRequest { QuestDescriptorId = questId }), questId, taskId: null) : null;

    protected override void OnPreinitialize() => onQuestChange = new(Lifetime);

    protected override void OnInitialize()
    {
        changes.OnServerChanges.Subscribe(Lifetime, flags =>
        {
            if (flags.HasFlag(NotifyFlags.QuestsUpdated))
                GetQuests();
        });
        timers.OnTimerIsOver.Subscribe(Lifetime, (action, timer) =>
        {
            if (action == TimerAction.Finished && timer.TimerKind == TimerKind.DailyQuest)
                GetQuests();
        });
        GetQuests();
    }

    /// <summary>The list shows a claim at once: the new one may be long in coming, and the old one would offer it again.</summary>
    IAsyncResponse<T> Follow<T>(IAsyncResponse<T> claim, int questId, int? taskId) where T : InventoryUpdatedResponse
    {
        claim.Subscribe(result =>
        {
            claims.Remove((questId, taskId));
            if (result.IsSuccess && QuestItems.FindIndex(item => item.CurrentQuest.DescriptorId == questId) is >= 0 and var index)
            {
                var quest = QuestItems[index].CurrentQuest;
                if (taskId == null)
                    quest.IsClaimed = true;
                else
                    quest.Tasks.Find(task => task.TaskId == taskId)?.IsClaimed = true;
                QuestItems[index] = NewItem(quest);
                onQuestChange.Fire();
            }

            // After a refusal too: it may have been claimed on another device.
            GetQuests();
        });
        return claim;
    }

    QuestDataItem NewItem(QuestDto quest)
    {
        var tasks = quest.Tasks ?? [];
        var claimable = tasks.Count(task => !task.IsClaimed && IsComplete(task));
        var required = settings.Quests.Find(row => row.Id == quest.DescriptorId)?.TaskIdList.Count;
        if (required == null)
            Log.Write(LogType.Error, $"The settings have no quest {quest.DescriptorId}; it can't be claimed.");

        return new QuestDataItem
        {
            CurrentQuest = quest,
            CurrentTaskDtos = tasks,
            CanClaimTask = claimable > 0,
            CanClaimQuest = !quest.IsClaimed && claimable + tasks.Count(task => task.IsClaimed) == required,
        };
    }

    /// <summary>Exactly at the goal: the server stops counting there.</summary>
    bool IsComplete(QuestTaskDto task)
    {
        var goal = settings.Tasks.Find(row => row.TaskId == task.TaskId)?.Count;
        if (goal == null)
            Log.Write(LogType.Error, $"The settings have no task {task.TaskId}; it counts as not complete.");
        return task.Count == goal;
    }
}
