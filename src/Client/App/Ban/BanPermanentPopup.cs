using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Views;

/// <summary>Says that the account is locked, and leads to the support.</summary>
public sealed class BanPermanentPopup : UIView
{
    [Inject] readonly BanController banController = null!;

    public void OnSupportClick() => banController.OnSupportClick();

    protected override void Build(UiRect root)
    {
        var popup = root.AddPopup(() => ScriptLocalization.Ban_Title, emblem: "emblem/notice");
        popup.Body.AddPaper(() => ScriptLocalization.Ban_Text);
        popup.Body.AddButtonRow().AddButton(EButtonColor.Blue, () => ScriptLocalization.Ban_Button, OnSupportClick);
    }
}
