using Game.Sessions;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Platform;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Game.UI;

/// <summary>For developers, in the pause window: the battle's debug actions and an editor of the hero's abilities, one of them at a time.</summary>
public sealed class BattleCheatPanel : APropertyBindableBehaviour
{
    [Inject] readonly CheatSettingModel cheats = null!;
    [Inject] readonly IWorldControl world = null!;

    Panel open;

    enum Panel { None, Actions, Skills }

    public bool ShowCheatPanel => cheats.BattleCheatsEnabled;
    public bool ShowCheatActionPanel => ShowCheatPanel && open == Panel.Actions;
    public bool ShowCheatSkillPanel => ShowCheatPanel && open == Panel.Skills;
    public IEnumerable<PlayerPassiveAbility> DebugSkills => PlayerPassiveAbilityHelper.Values.Where(ability => ability != PlayerPassiveAbility.Undefined);

    public void Init(Lifetime lifetime)
    {
        cheats.OnBattleCheatsEnabledChanged.Subscribe(lifetime, _ => RebindAll());
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        var buttons = root.AddRow(460, Alignment.Centre).AlongTop(PageFrames.TopBarHeight + 10, 96).ShowIf(() => ShowCheatPanel);
        buttons.AddButton(EButtonColor.Gray, () => "Actions", () => Toggle(Panel.Actions), style: Theme.Label).PreferredSize(260, 96);
        buttons.AddButton(EButtonColor.Gray, () => "Abilities", () => Toggle(Panel.Skills), style: Theme.Label).PreferredSize(260, 96);

        var actions = AddPanel(root).ShowIf(() => ShowCheatActionPanel).AddScrollColumn();
        foreach (var action in Enum.GetValues<DebugAction>().Where(action => action != default))
            actions.AddButton(EButtonColor.Gray, () => $"{action}", () => Run(action), style: Theme.Number);

        AddPanel(root).ShowIf(() => ShowCheatSkillPanel).AddScrollColumn()
            .BindList(() => DebugSkills, (ManageAbilityItem row, PlayerPassiveAbility ability) => row.Init(ability));
    }

    static UiRect AddPanel(UiRect root) => root.AddPanel("panel/window").Fill(40, 280, 40, 380).Rect;

    void Toggle(Panel panel)
    {
        open = open == panel ? Panel.None : panel;
        RebindAll();
    }

    void Run(DebugAction action)
    {
        if (action != DebugAction.Snapshot) world.GetInput()?.AddDebugAction(action);
        else if (world.Snapshot() is { } battle) SavedBattles.Save(battle);
        Toggle(Panel.Actions);
    }
}
