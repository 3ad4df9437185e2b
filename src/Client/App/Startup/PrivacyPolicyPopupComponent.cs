using Game.UI;
using Platform;

namespace Game;

public sealed record PrivacyPolicyPopupData(Action OnShowClick, Action OnAgreeClick);

/// <summary>The first thing that a new player is asked. Only agreeing closes it.</summary>
public sealed class PrivacyPolicyPopupComponent : APropertyBindableBehaviour
{
    public const string Path = "Prefabs/PrivacyPolicyPopup";

    PrivacyPolicyPopupData? data;

    public void Show(PrivacyPolicyPopupData data) => this.data = data;
    public void OnClickShowAgreements() => data?.OnShowClick();

    public void OnClickAgree()
    {
        data?.OnAgreeClick();
        Scene.Destroy(Object);
    }

    protected override void Build(UiRect root)
    {
        // Below the popups that tell of a lost connection.
        root.AsScreen(CanvasLayers.Service, order: -1);
        var popup = root.AddPopup(() => ScriptLocalization.Privacy_Title, emblem: "emblem/privacy");
        popup.Cross.Object.Active = false;
        popup.Body.AddPaper(() => ScriptLocalization.Privacy_Text);

        var buttons = popup.Body.AddButtonRow();
        buttons.AddButton(EButtonColor.Blue, () => ScriptLocalization.Privacy_Read, OnClickShowAgreements);
        buttons.AddButton(EButtonColor.Green, () => ScriptLocalization.Privacy_Agree, OnClickAgree);
    }

    protected override void OnStart() => MakeBindReadyAndRebindAll();
}
