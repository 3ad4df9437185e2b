using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Settings.Game.Entity;

namespace Game.UI.Views;

public sealed class RevivePopupData : UIData
{
    public RevivalDescriptor ReviveData = null!;
    public Action? SuccessfulReviveEvent, CancelReviveEvent, NoEnoughCrystalEvent, OnOfflineRevive;
}

/// <summary>The hero has died, and the player gives up.</summary>
public sealed class RevivePopup : UIView<RevivePopupData>
{
    public override void OnBackPress() { }

    protected override void Build(UiRect root) =>
        root.AddPopup(() => "").Body.AddButtonRow().AddButton(EButtonColor.Red, () => ScriptLocalization.Cancel, GiveUp);

    void GiveUp()
    {
        Data!.CancelReviveEvent?.Invoke();
        CloseSelf();
    }
}
