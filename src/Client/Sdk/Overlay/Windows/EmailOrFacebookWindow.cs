using Platform;

namespace PellucorSDK;

public interface IEmailOrFacebookWindow : IWindow
{
    UiEvent ConnectViaEmailButtonClickEvent { get; }
    IAuthView AuthView { get; }

    void EnableButtons(bool value);
}

/// <summary>The choice between an address and the outside services, on a screen that has no room for both at once.</summary>
public sealed class EmailOrFacebookWindow : Window, IEmailOrFacebookWindow
{
    Button connectViaEmailButton = null!;

    public UiEvent ConnectViaEmailButtonClickEvent => connectViaEmailButton.Clicked;
    public IAuthView AuthView { get; private set; } = null!;

    public void EnableButtons(bool value) => connectViaEmailButton.Interactable = value;

    protected internal override void Build(UiRect root)
    {
        var page = root.AddPage("welcome");
        page.AddTerm("Welcome.Title", OverlayLook.Title);
        page.AddTerm("Welcome.Text", OverlayLook.Body);
        page.AddPart("Gap").PreferredSize(height: 0);
        connectViaEmailButton = page.AddAction(ButtonWeight.Main, "Welcome.Email", "email");
        AuthView = PellucorSDK.AuthView.Add(page);
    }
}

public sealed class EmailOrFacebookWindowState : BaseWindowState, IAuthControllerListener
{
    IEmailOrFacebookWindow window = null!;

    protected override bool IsBackButtonVisible => HasSavedEmails;

    public override void OnEnterState(OverlayController overlay)
    {
        base.OnEnterState(overlay);
        HideEmail();
        OpenWindow<IEmailOrFacebookWindow>(ViewNames.EMAIL_OR_FB_CONNECTION, opened =>
        {
            window = opened;
            Listen(window.ConnectViaEmailButtonClickEvent, OnEmailButtonClick);
            var authController = new AuthController(overlay, window.AuthView, this);
            authController.Enable();
            AtExit(authController.Disable);
        });
    }

    public void StartAuthLoading() => SetBusy(true);
    public void FinishAuthLoading() => SetBusy(false);
    public void AuthSuccess(UserResponseData userResponseData) => EnterAccount(userResponseData);
    public void ServiceNotLinked(AuthLinkToken linkToken) => Overlay.Transition(new LoginWithEmailWindowState(linkToken: linkToken));

    protected override void OnBackButtonClick() => Overlay.Transition(new AccountSelectionWindowState());

    void OnEmailButtonClick()
    {
        if (!IsBusy)
            Overlay.Transition(new LoginWithEmailWindowState());
    }

    void SetBusy(bool value)
    {
        IsBusy = value;
        window.EnableButtons(!value);
    }
}
