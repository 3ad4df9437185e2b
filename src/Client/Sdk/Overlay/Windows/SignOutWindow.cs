using Game.UI;
using Platform;

namespace PellucorSDK;

/// <summary>Both ways of signing out tell whether the account is to be remembered.</summary>
public interface ISignOutWindow : IWindow
{
    UiEvent CancelButtonClickEvent { get; }
    UiEvent<bool> SignOutButtonClickEvent { get; }
    UiEvent<bool> SignOutAllDevicesButtonClickEvent { get; }

    void UpdateEmail(string email);
    void StartSignOutLoading();
    void FinishSignOutLoading();
}

public sealed class SignOutWindow : Window, ISignOutWindow
{
    Label emailText = null!;
    Button cancelButton = null!;
    SignOutButtonsView signOutButtons = null!;
    Toggle rememberCheckBox = null!;

    public UiEvent CancelButtonClickEvent => cancelButton.Clicked;
    public UiEvent<bool> SignOutButtonClickEvent { get; } = new();
    public UiEvent<bool> SignOutAllDevicesButtonClickEvent { get; } = new();

    public void UpdateEmail(string email) => emailText.Text = email;

    public void StartSignOutLoading()
    {
        EnableControls(false);
        signOutButtons.ShowLoader();
    }

    public void FinishSignOutLoading()
    {
        EnableControls(true);
        signOutButtons.HideLoader();
    }

    protected internal override void Build(UiRect root)
    {
        var page = root.AddPage("door");
        page.AddTerm("SignOut.Title", OverlayLook.Title);
        emailText = page.AddName(OverlayLook.Body, Alignment.Centre).PreferredSize(height: 56);
        rememberCheckBox = AddCheckBox(page, "SignOut.Remember");

        var buttons = page.AddActionRow();
        cancelButton = buttons.AddAction(ButtonWeight.Plain, "SignOut.Cancel");
        var submit = buttons.AddAction(ButtonWeight.Main, "SignOut.Submit");
        var everywhere = page.AddAction(ButtonWeight.Quiet, "SignOut.Everywhere");
        submit.Clicked.Wire(() => SignOutButtonClickEvent.Raise(rememberCheckBox.On));
        everywhere.Clicked.Wire(() => SignOutAllDevicesButtonClickEvent.Raise(rememberCheckBox.On));
        signOutButtons = new(submit, everywhere, submit.AddLoader(Colour.White));
    }

    static Toggle AddCheckBox(UiRect column, string key)
    {
        var row = column.AddRow(18, Alignment.Centre).Named(key).PreferredSize(height: 100);
        row.Object.Add<Blank>();
        var box = row.AddGlyph("checkboxMarked", OverlayLook.Accent).PreferredSize(60);
        box.KeepsAspect = true;
        row.AddTerm(key, OverlayLook.Strong with { Size = 35 }, wraps: false);

        var toggle = row.Object.Add(new Toggle { On = true });
        toggle.ShowBy(isOn => box.Sprite = Sprite.Of(isOn ? "orvell/checkboxMarked" : "orvell/checkboxBlankOutline"));
        return toggle;
    }

    void EnableControls(bool value)
    {
        cancelButton.Interactable = rememberCheckBox.Interactable = value;
        signOutButtons.EnableButtons(value);
    }
}

public sealed record SignOutButtonsView(Button SubmitButton, Button AllDevicesButton, LoaderView Loader)
{
    public void ShowLoader() => Loader.ShowLoader();
    public void HideLoader() => Loader.HideLoader();
    public void EnableButtons(bool value) => SubmitButton.Interactable = AllDevicesButton.Interactable = value;
}

public sealed class SignOutWindowState : BaseWindowState
{
    ISignOutWindow window = null!;
    Account account = null!;

    protected override bool IsBackButtonVisible => true;

    string Email => account.InternalAccount.email ?? "";

    public override void OnEnterState(OverlayController overlay)
    {
        base.OnEnterState(overlay);
        account = Service.Account!;
        OpenWindow<ISignOutWindow>(ViewNames.SIGN_OUT, opened =>
        {
            window = opened;
            Listen(window.CancelButtonClickEvent, GoBack);
            Listen(window.SignOutButtonClickEvent, remember => SignOut(remember, allDevices: false));
            Listen(window.SignOutAllDevicesButtonClickEvent, remember => SignOut(remember, allDevices: true));
            window.UpdateEmail(Email);
        });
    }

    protected override void OnBackButtonClick() => Overlay.Transition(new MainWindowState());

    void SignOut(bool remember, bool allDevices) => Run(Service.Server.LogOut(allDevices), window.StartSignOutLoading, window.FinishSignOutLoading, response =>
    {
        if (response.IsTokenExpiredError())
            ProcessExpiredTokenCase();
        if (response.data is not { token: { } guestToken } answer)
            return;

        Service.UpdateGuestAccount(answer.id, guestToken);
        if (remember && answer.recoveryToken != null)
            Service.LocalStorage.AddSavedEmail(Email, answer.recoveryToken);
        else
            Service.LocalStorage.RemoveSavedEmail(Email);
        Overlay.SignOutFromLinkedSocialServices(account);
        TransitionToNotRegisteredState();
    });
}
