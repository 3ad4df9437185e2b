using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI.Views;

public sealed class LevelUpWindowData(int levelNumber, List<PlayerPassiveAbility> abilities, List<PlayerPassiveAbility> availableAbilities) : UIData
{
    public int LevelNumber = levelNumber;
    public List<PlayerPassiveAbility> Abilities = abilities, AvailableAbilities = availableAbilities;
}

/// <summary>A level-up gives the first ability of the offer.</summary>
public sealed class LevelUpWindow : UIView<LevelUpWindowData>
{
    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly IWorldControl world = null!;

    public override void OnBackPress() { }

    protected override void Build(UiRect root) =>
        root.AddPopup(() => $"{Data?.Abilities[0]}").Body.AddButtonRow().AddButton(EButtonColor.Gold, () => ScriptLocalization.OK, Pick);

    void Pick()
    {
        abilities.AddSessionLevelUpAbility(Data!.Abilities[0]);
        abilities.ClearAbilityCache();
        world.GetInput()?.PlayerReadyToExit();
        CloseSelf();
    }
}
