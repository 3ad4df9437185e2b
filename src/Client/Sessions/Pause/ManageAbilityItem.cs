using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI;

/// <summary>A row of the developers' ability editor.</summary>
public sealed class ManageAbilityItem : APropertyBindableBehaviour
{
    const float ButtonSize = 96;

    [Inject] readonly UserPassiveAbilityController abilities = null!;
    [Inject] readonly IWorldControl world = null!;

    PlayerPassiveAbility ability;

    /// <summary>What was added and removed here, and the paused battle doesn't know yet.</summary>
    int tempCounter;

    public string AbilityName => $"{ability}";
    public string Count => $"{(world.GetState()?.PlayerPassiveAbility.GetValueOrDefault(ability) ?? 0) + tempCounter}";

    public void Init(PlayerPassiveAbility ability)
    {
        if (this.ability != ability)
            tempCounter = 0;
        this.ability = ability;
        MakeBindReadyAndRebindAll();
    }

    public void OnAddClick()
    {
        tempCounter++;
        world.GetInput()?.AddAbility(ability);
        abilities.AddPassiveAbility(ability);
        RaisePropertyChanged(nameof(Count));
    }

    public void OnRemoveClick()
    {
        tempCounter--;
        world.GetInput()?.RemoveAbility(ability);
        abilities.RemovePassiveAbility(ability);
        RaisePropertyChanged(nameof(Count));
    }

    protected override void Build(UiRect root)
    {
        var row = root.AsListRow(height: 136);
        row.AddText(() => AbilityName, Theme.Number, Alignment.Left).PreferredSize(0, share: 1);
        row.AddButton(EButtonColor.Red, () => "−", OnRemoveClick).PreferredSize(ButtonSize, ButtonSize);
        row.AddText(() => Count, Theme.Heading).PreferredSize(70);
        row.AddButton(EButtonColor.Green, () => "+", OnAddClick).PreferredSize(ButtonSize, ButtonSize);
    }
}
