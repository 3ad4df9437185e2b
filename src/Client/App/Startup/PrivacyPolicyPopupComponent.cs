using Game.UI;
using Platform;

namespace Game;

public sealed record PrivacyPolicyPopupData(Action OnShowClick, Action OnAgreeClick);

/// <summary>The first thing that a new player is asked. Only agreeing closes it.</summary>
public sealed class PrivacyPolicyPopupComponent : APropertyBindableBehaviour
{
    public const string Path = "Prefabs/PrivacyPolicyPopup";

    PrivacyPolicyPopupData? data;

    [Bindable] public string Title => ScriptLocalization.Privacy_Title;
    [Bindable] public string Text => ScriptLocalization.Privacy_Text;
    [Bindable] public string ShowButtonText => ScriptLocalization.Privacy_Read;
    [Bindable] public string AgreeButtonText => ScriptLocalization.Privacy_Agree;

    public static SceneObject Build()
    {
        // Below the popups that tell of a lost connection.
        var screen = UiTemplate.Screen("PrivacyPolicyPopup", CanvasLayers.Service, order: -1);
        var view = screen.Object.Add<PrivacyPolicyPopupComponent>();
        screen.AddShade();

        var window = new MessageWindow(screen, view, nameof(Title), nameof(Text), emblem: "emblem/notice");
        window.AddButton(EButtonColor.Blue, nameof(ShowButtonText)).Clicked.Wire(view.OnClickShowAgreements);
        window.AddButton(EButtonColor.Green, nameof(AgreeButtonText)).Clicked.Wire(view.OnClickAgree);
        WindowMotion.Add(screen.Object, window.Rect);
        return screen.Object;
    }

    public void Show(PrivacyPolicyPopupData data) => this.data = data;
    public void OnClickShowAgreements() => data?.OnShowClick();

    public void OnClickAgree()
    {
        data?.OnAgreeClick();
        Scene.Destroy(Object);
    }

    protected override void OnStart() => MakeBindReadyAndRebindAll();
}
