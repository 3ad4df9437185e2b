using Game.UI;
using Platform;

namespace Game;

/// <summary>The popup of <see cref="ServicePopupController"/>. A button without a text is not there; a tap on one closes the popup.</summary>
public sealed class ServicePopupComponent : APropertyBindableBehaviour
{
    public const string Path = "Prefabs/ServicePopup";

    Data? data;

    [Bindable] public string Title => data?.Title ?? "";
    [Bindable] public string Text => data?.Text ?? "";
    [Bindable] public string ApplyButtonText => data?.ApplyButtonText ?? "";
    [Bindable] public string CancelButtonText => data?.CancelButtonText ?? "";
    [Bindable] public bool ApplyButtonIsEbable => ApplyButtonText != "";
    [Bindable] public bool CancelButtonIsEbable => CancelButtonText != "";
    [Bindable] public bool FadeBack => data?.FadeBack ?? false;

    public static SceneObject Build()
    {
        // Above the spinner, which would swallow the taps on its buttons.
        var screen = UiTemplate.Screen("ServicePopup", CanvasLayers.Service, order: 1);
        var view = screen.Object.Add<ServicePopupComponent>();
        screen.Object.Add<Blank>();
        screen.AddShade().Object.Add(new ImageEnableBinder { Target = view, MemberName = nameof(FadeBack) });

        var window = new MessageWindow(screen, view, nameof(Title), nameof(Text), emblem: "emblem/notice");
        window.AddButton(EButtonColor.Red, nameof(CancelButtonText), nameof(CancelButtonIsEbable)).Clicked.Wire(view.OnCancelClick);
        window.AddButton(EButtonColor.Green, nameof(ApplyButtonText), nameof(ApplyButtonIsEbable)).Clicked.Wire(view.OnApplyClick);
        WindowMotion.Add(screen.Object, window.Rect);
        return screen.Object;
    }

    public void ShowServicePopup(Data data) => this.data = data;
    public void OnApplyClick() => Choose(data?.OnApplyClick);
    public void OnCancelClick() => Choose(data?.OnCancelClick);

    protected override void OnStart()
    {
        if (data != null) MakeBindReadyAndRebindAll();
        else Log.Write(LogType.Error, "ServicePopupComponent : You trying open ServicePopup without Data!!!", this);
    }

    void Choose(Action? action)
    {
        action?.Invoke();
        Scene.DestroyNow(Object);
    }

    public sealed record Data(
        string Title, string Text, string ApplyButtonText, Action? OnApplyClick = null,
        string CancelButtonText = "", Action? OnCancelClick = null, bool FadeBack = false);
}
