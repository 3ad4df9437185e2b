using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Settings.Game;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed class QuestWindowData : UIData
{
    /// <summary>It outlasts the chest that covers the window.</summary>
    internal int ActiveTab;
}

/// <summary>The quests of the day, the week and the month, a tab for each: its chest above, its tasks below.</summary>
public sealed class QuestWindow : UIView<QuestWindowData>, IUIFullScreen
{
    [Inject] readonly QuestController quests = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly GameSettings settings = null!;

    List<QuestDataItem> questItems = [];
    QuestItem questItem = null!;
    UiRect taskColumn = null!;

    public bool QuestsIsLoaded { get; private set; }
    public bool ShowTimer => QuestsIsLoaded && Data!.ActiveTab == 0 && Current != null;
    public string? TimerText => $"{ScriptLocalization.Quests_Timer} {quests.DailyQuestTimer}";

    QuestDataItem? Current => questItems.ElementAtOrDefault(Data!.ActiveTab);

    /// <summary>Tasks that can be claimed come first, claimed tasks last.</summary>
    IEnumerable<QuestTaskDto>? Tasks => Current?.CurrentTaskDtos
        .Where(task => TaskItem.DescriptorOf(task, settings) != null)
        .OrderBy(task => task.IsClaimed)
        .ThenByDescending(task => task.Count >= TaskItem.DescriptorOf(task, settings)!.Count);

    public void UpdateContent(int tab)
    {
        // A tab can be chosen before its quest has come. Its list begins at the top, where the tasks are that can be claimed.
        if (tab != Data!.ActiveTab && tab >= 0 && (tab < questItems.Count || !QuestsIsLoaded))
        {
            Data.ActiveTab = tab;
            taskColumn.Object.Get<ScrollView>(Find.Parents | Find.Inactive)!.Normalised = new(0, 1);
        }

        if (Current != null)
            questItem.Init(Current.CurrentQuest);
        RebindAll();
    }

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => ScriptLocalization.Quests_Title, EButtonColor.Green, "menu/quests");
        frame.Header.AddTimerPill(() => TimerText).PreferredSize(440).ShowIf(() => ShowTimer);
        var tabs = frame.AddTabs();
        foreach (var tab in Enumerable.Range(0, Enum.GetValues<QuestType>().Length))
            tabs.AddTab(() => NameOf(tab)).WithBadge(() => HaveUnclaimed(tab)).EnableIf(() => tab < questItems.Count || !QuestsIsLoaded);
        tabs.BindTwoWay(() => Data!.ActiveTab, UpdateContent);

        var content = frame.Body.AddPart("Quest").Fill().ShowIf(() => Current != null);
        questItem = content.AddPart<QuestItem>().AlongTop(18, QuestItem.Height, margin: 6);
        taskColumn = content.AddPart("Tasks").Fill(top: QuestItem.Height + 26).AddScrollColumn();
        taskColumn.BindList(() => Tasks, (TaskItem row, QuestTaskDto task) => row.Init(task, Current!.CurrentQuest.DescriptorId));
        frame.Body.AddWaitingState().ShowIf(() => !QuestsIsLoaded);
        frame.Body.AddFailedState(Load).ShowIf(() => QuestsIsLoaded && Current == null);
    }

    protected override void OnOpen()
    {
        quests.OnQuestChange.Subscribe(Lifetime, SetQuestItems);

        // The tasks' gold grows with the player's chapter.
        campaign.OnCampaignChanged.Subscribe(Lifetime, RebindAll);
        Load();
    }

    string NameOf(int tab) => ScriptLocalization.Get($"Quests_{TypeOf(tab)}");

    QuestType TypeOf(int tab) => questItems.ElementAtOrDefault(tab)?.CurrentQuest.Type ?? (QuestType)tab;

    bool HaveUnclaimed(int tab) => questItems.ElementAtOrDefault(tab) is { CanClaimQuest: true } or { CanClaimTask: true };

    void Load()
    {
        QuestsIsLoaded = false;
        RebindAll();
        quests.GetQuests(_ => SetQuestItems());
    }

    void SetQuestItems()
    {
        if (Lifetime.IsTerminated)
            return;

        QuestsIsLoaded = true;
        questItems = [.. quests.QuestItems.OrderBy(quest => quest.CurrentQuest.Type)];
        UpdateContent(Math.Min(Data!.ActiveTab, questItems.Count - 1));
    }
}
