using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

public sealed class InfoPopupData : UIData
{
    public string? Title, Content;

    /// <summary>Without a text of its own a button says "OK" or "Cancel".</summary>
    public string? OkText, CancelText;

    public Action? AcceptEvent, CancelEvent;
    public EButtonColor ButtonOkColor = EButtonColor.Gold, ButtonCancelColor = EButtonColor.Red;

    /// <summary>Leaves the player only the button that agrees.</summary>
    public bool DisabelCloseBtn;

    public bool DisableBackButtonClick;
}

/// <summary>A message or a question. It closes before the answer is carried out; the back key closes it without one.</summary>
public sealed class InfoPopup : UIView<InfoPopupData>
{
    public const string Path = "Prefabs/Popups/InfoPopup";

    ButtonColored okBtn = null!, cancelBtn = null!;

    [Bindable] public string Title => Data?.Title ?? "";
    [Bindable] public string InfoText => Data?.Content ?? "";
    [Bindable] public string OkText => Data?.OkText ?? ScriptLocalization.OK;
    [Bindable] public string CancelText => Data?.CancelText ?? ScriptLocalization.Cancel;
    [Bindable] public bool CanCancel => Data is not { DisabelCloseBtn: true };

    public static SceneObject Build()
    {
        var root = UiTemplate.View(nameof(InfoPopup));
        var view = root.Object.Add(new InfoPopup { WindowType = WindowType.Popup });
        root.AddShade();

        var window = new MessageWindow(root, view, nameof(Title), nameof(InfoText));
        view.cancelBtn = window.AddButton(EButtonColor.Red, nameof(CancelText), nameof(CanCancel));
        view.okBtn = window.AddButton(EButtonColor.Gold, nameof(OkText));
        view.okBtn.Clicked.Wire(() => view.Answer(view.Data?.AcceptEvent));
        view.cancelBtn.Clicked.Wire(view.Cancel);
        window.AddCloseButton(nameof(CanCancel)).Clicked.Wire(view.Cancel);
        WindowMotion.Add(root.Object, window.Rect);
        return root.Object;
    }

    public override void OnBackPress()
    {
        if (Data is not { DisableBackButtonClick: true }) base.OnBackPress();
    }

    protected override void OnOpen()
    {
        if (Data == null) return;

        okBtn.SetButtonColor(Data.ButtonOkColor);
        cancelBtn.SetButtonColor(Data.ButtonCancelColor);
    }

    void Cancel() => Answer(Data?.CancelEvent);

    void Answer(Action? action)
    {
        CloseSelf();
        action?.Invoke();
    }
}
