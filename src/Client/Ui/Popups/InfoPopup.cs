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

    /// <summary>Leaves the player only the buttons: the cross would do what the back key does, and goes as well.</summary>
    public bool DisableBackButtonClick;
}

/// <summary>A message or a question. It closes before the answer is carried out; the back key closes it without one.</summary>
public sealed class InfoPopup : UIView<InfoPopupData>
{
    ButtonColored okBtn = null!, cancelBtn = null!;

    public string Title => Data?.Title ?? "";
    public string InfoText => Data?.Content ?? "";
    public string OkText => Data?.OkText ?? ScriptLocalization.OK;
    public string CancelText => Data?.CancelText ?? ScriptLocalization.Cancel;
    public bool DisabelCloseBtn => Data is { DisabelCloseBtn: true };

    public override void OnBackPress()
    {
        if (Data is not { DisableBackButtonClick: true })
            base.OnBackPress();
    }

    protected override void Build(UiRect root)
    {
        var popup = root.AddPopup(() => Title);
        popup.Cross.ShowIf(() => !DisabelCloseBtn && Data is not { DisableBackButtonClick: true });

        // Some texts hold a player's name.
        popup.Body.AddPaper(() => InfoText).Literal = true;

        var buttons = popup.Body.AddButtonRow();
        cancelBtn = buttons.AddButton(EButtonColor.Red, () => CancelText, () => Answer(Data?.CancelEvent)).ShowIf(() => !DisabelCloseBtn);
        okBtn = buttons.AddButton(EButtonColor.Gold, () => OkText, () => Answer(Data?.AcceptEvent));
    }

    protected override void OnOpen()
    {
        if (Data == null)
            return;

        if (Data.CancelEvent is { } cancel)
            Object.Get<UICloseSignalsComponent>()!.SubscribeOnBackClick(Lifetime, cancel);
        okBtn.IgnoresHurry = Data.AcceptEvent != null;
        cancelBtn.IgnoresHurry = Data.CancelEvent != null;
        okBtn.SetButtonColor(Data.ButtonOkColor);
        cancelBtn.SetButtonColor(Data.ButtonCancelColor);
    }

    void Answer(Action? action)
    {
        CloseSelf();
        action?.Invoke();
    }
}
