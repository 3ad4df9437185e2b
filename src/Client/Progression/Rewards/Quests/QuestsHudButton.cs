using Game.Analytics;
using Platform;

namespace Game.UI.Views;

public sealed class QuestsHudButton : HudButton
{
    [Inject] readonly QuestController quests = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public bool ShowNotifQuest => quests.HaveUnclaimedQuests;

    public override void OnButtonClick()
    {
        uiConfig.QuestWindow.Open(new QuestWindowData());
        Report(AnalyticsButtonKind.QuestsBtn);
    }

    protected override void Watch(Lifetime lifetime) => quests.OnQuestChange.Subscribe(lifetime, UpdateView);

    protected override void Build(UiRect root) => AddTile(root, "menu/quests", () => ScriptLocalization.Hud_Quests).WithBadge(() => ShowNotifQuest);
}
