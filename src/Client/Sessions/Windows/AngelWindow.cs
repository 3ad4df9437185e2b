using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI.Views;

public sealed class AngelWindowData(List<PlayerPassiveAbility> passiveAbility) : UIData
{
    public List<PlayerPassiveAbility> PassiveAbility = passiveAbility;
}

/// <summary>The dawnkeeper gives the first ability of her offer.</summary>
public sealed class AngelWindow : UIView<AngelWindowData>
{
    [Inject] readonly WorldPassiveAbilityController abilities = null!;

    public override void OnBackPress() { }

    protected override void Build(UiRect root) =>
        root.AddPopup(() => $"{Data?.PassiveAbility[0]}").Body.AddButtonRow().AddButton(EButtonColor.Gold, () => ScriptLocalization.OK, Pick);

    void Pick()
    {
        abilities.AddSessionPassiveAbility(Data!.PassiveAbility[0], TypePassiveAbility.Angel);
        abilities.ClearAbilityCache();
        CloseSelf();
    }
}
