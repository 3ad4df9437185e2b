using Game.UI;
using Platform;

namespace Game;

/// <summary>The popup of <see cref="ServicePopupController"/>. A button without a text is not there; a tap on one closes the popup.</summary>
public sealed class ServicePopupComponent : APropertyBindableBehaviour
{
    public const string Path = "Prefabs/ServicePopup";

    Data? data;

    public string Title => data?.Title ?? "";
    public string Text => data?.Text ?? "";
    public string ApplyButtonText => data?.ApplyButtonText ?? "";
    public string CancelButtonText => data?.CancelButtonText ?? "";
    public bool ApplyButtonIsEbable => ApplyButtonText != "";
    public bool CancelButtonIsEbable => CancelButtonText != "";
    public bool FadeBack => data?.FadeBack ?? false;

    public static ServicePopupComponent Open(Data data)
    {
        var popup = Scene.Create(Resources.BuiltIn.Load<ServicePopupComponent>(Path)!);
        popup.ShowServicePopup(data);
        return popup;
    }

    /// <summary>Shows a message with a single button. It stays over a change of screens.</summary>
    public static void Inform(string text, Action? read = null) =>
        Open(new(ScriptLocalization.warning, text, ScriptLocalization.OK, read, FadeBack: true)).Object.Survive();

    public void ShowServicePopup(Data data) => this.data = data;
    public void OnApplyClick() => Choose(data?.OnApplyClick);
    public void OnCancelClick() => Choose(data?.OnCancelClick);

    protected override void Build(UiRect root)
    {
        // Above the spinner, which would swallow the taps on its buttons.
        root.AsScreen(CanvasLayers.Service, order: 1).Object.Add<Blank>();
        var popup = root.AddPopup(() => Title, emblem: "emblem/notice");
        popup.Shade.ShowIf(() => FadeBack);
        popup.Cross.Object.Active = false;
        popup.Body.AddPaper(() => Text);

        var buttons = popup.Body.AddButtonRow();
        buttons.AddButton(EButtonColor.Red, () => CancelButtonText, OnCancelClick).ShowIf(() => CancelButtonIsEbable);
        buttons.AddButton(EButtonColor.Green, () => ApplyButtonText, OnApplyClick).ShowIf(() => ApplyButtonIsEbable);
    }

    protected override void OnStart()
    {
        if (data != null)
            MakeBindReadyAndRebindAll();
        else
            Log.Write(LogType.Error, "ServicePopupComponent : You trying open ServicePopup without Data!!!", this);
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
