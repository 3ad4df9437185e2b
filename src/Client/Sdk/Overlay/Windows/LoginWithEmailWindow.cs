using Game;
using Game.UI;
using Platform;

namespace PellucorSDK;

public interface ILoginWithEmailWindow : IWindow
{
    UiEvent CancelButtonClickEvent { get; }

    /// <summary>Fires only with a valid address.</summary>
    UiEvent<string> SubmitEmailButtonClickEvent { get; }

    IAuthView AuthView { get; }

    void UpdateEmail(string email);

    /// <summary>With a token it explains why an address is needed after a sign-in by an outside service.</summary>
    void UpdateLinkTokenErrorStatus(AuthLinkToken? linkToken);

    void UpdateBackButtonVisibility(bool value);
    void StartEmailSubmitLoading();
    void FinishEmailSubmitLoading();
    void EnableButtons(bool value);
}

public sealed class LoginWithEmailWindow : Window, ILoginWithEmailWindow
{
    EmailInputField emailField = null!;
    Button cancelButton = null!, submitButton = null!;
    LoaderView loader = null!;
    GroupSwitcher titles = null!;
    Label linkTokenText = null!;

    public UiEvent CancelButtonClickEvent => cancelButton.Clicked;
    public UiEvent<string> SubmitEmailButtonClickEvent { get; } = new();
    public IAuthView AuthView { get; private set; } = null!;

    public override void Open()
    {
        base.Open();
        EnableButtons(true);
        emailField.SetText("");
    }

    public void UpdateEmail(string email) => emailField.SetText(email);
    public void UpdateBackButtonVisibility(bool value) => cancelButton.Object.Active = value;

    public void UpdateLinkTokenErrorStatus(AuthLinkToken? linkToken)
    {
        titles.Switch(linkToken != null);
        if (linkToken != null)
            linkTokenText.Text = LocalizationManager.Instance.GetText($"LoginWithEmail.LinkToken.{linkToken.serviceType}");
    }

    public void StartEmailSubmitLoading()
    {
        EnableButtons(false);
        loader.ShowLoader();
    }

    public void FinishEmailSubmitLoading()
    {
        EnableButtons(true);
        loader.HideLoader();
    }

    public void EnableButtons(bool value)
    {
        cancelButton.Interactable = value;
        submitButton.Interactable = value && emailField.IsTextValid();
        emailField.SetInteractable(value);
    }

    protected internal override void Build(UiRect root)
    {
        var page = root.AddPage("address");
        var (usual, linking) = (page.AddColumn(OverlayLook.Gap), page.AddColumn(OverlayLook.Gap));
        usual.AddTerm("LoginWithEmail.Title", OverlayLook.Title);
        usual.AddTerm("LoginWithEmail.Text", OverlayLook.Body);
        linking.AddTerm("LoginWithEmail.LinkToken.Title", OverlayLook.Title);
        linkTokenText = linking.AddText("", OverlayLook.Body, wraps: true);
        titles = root.Object.Add(new GroupSwitcher { GroupActive = [linking.Object], GroupDeactive = [usual.Object] });

        emailField = EmailInputField.Add(page);
        emailField.ValueChangedEvent.Wire(() => submitButton.Interactable = emailField.IsTextValid());
        var buttons = page.AddActionRow();
        cancelButton = buttons.AddAction(ButtonWeight.Plain, "LoginWithEmail.Cancel");
        submitButton = buttons.AddAction(ButtonWeight.Main, "LoginWithEmail.Submit");
        submitButton.Clicked.Wire(Submit);
        emailField.InputField.OnEnter(Submit);
        loader = submitButton.AddLoader(Colour.White);

        AuthView = PellucorSDK.AuthView.Add(page);
        page.AddPart("Terms").Object.Add(new HyperlinkText
        {
            Style = OverlayLook.Small,
            Links = [SettingsHelper.PrivacyPolicyLink],
            LinkColour = OverlayLook.AccentCode,
            BoundsOffset = new(6, 4),
        }).Localized("LoginWithEmail.Terms");
    }

    void Submit()
    {
        if (emailField.IsTextValid())
            SubmitEmailButtonClickEvent.Raise(emailField.GetText());
        else
            emailField.Refuse();
    }
}

public sealed class LoginWithEmailWindowState(string? initialEmail = null, AuthLinkToken? linkToken = null) : BaseWindowState, IAuthControllerListener
{
    ILoginWithEmailWindow window = null!;

    protected override bool IsBackButtonVisible => Overlay.ShouldLoginScreenBeSplitted() || HasSavedEmails;

    public override void OnEnterState(OverlayController overlay)
    {
        base.OnEnterState(overlay);
        HideEmail();
        OpenWindow<ILoginWithEmailWindow>(ViewNames.LOGIN_WITH_EMAIL, OnOpened);
    }

    public void StartAuthLoading() => SetBusy(true);
    public void FinishAuthLoading() => SetBusy(false);
    public void AuthSuccess(UserResponseData userResponseData) => EnterAccount(userResponseData);
    public void ServiceNotLinked(AuthLinkToken token) => window.UpdateLinkTokenErrorStatus(linkToken = token);

    protected override void OnBackButtonClick()
    {
        Overlay.GetLoginServiceControllerByType(linkToken?.serviceType)?.SignOut();
        if (Overlay.ShouldLoginScreenBeSplitted())
            Overlay.Transition(new EmailOrFacebookWindowState());
        else
            TransitionToNotRegisteredState();
    }

    void OnOpened(ILoginWithEmailWindow opened)
    {
        window = opened;
        Listen(window.CancelButtonClickEvent, GoBack);
        Listen(window.SubmitEmailButtonClickEvent, email => RequestCode(email.ToLowerInvariant()));
        if (!string.IsNullOrEmpty(initialEmail))
            window.UpdateEmail(initialEmail);
        window.UpdateLinkTokenErrorStatus(linkToken);
        window.UpdateBackButtonVisibility(IsBackButtonVisible);

        var authController = new AuthController(Overlay, window.AuthView, this);
        authController.Enable();
        authController.UpdateVisibility(!Overlay.ShouldLoginScreenBeSplitted());
        AtExit(authController.Disable);
    }

    /// <summary>The request is stored first: a player who leaves to read the letter may come back to a game that has started anew.</summary>
    void RequestCode(string email) =>
        Run(Service.Server.Auth(email, linkToken?.value), window.StartEmailSubmitLoading, window.FinishEmailSubmitLoading, response =>
    {
        if (response.data is not { requestId: var requestId })
            return;

        Service.LocalStorage.SaveCodeRequest(new() { email = email, requestId = requestId, linkType = linkToken?.serviceType, linkToken = linkToken?.value });
        Overlay.Transition(new CodeEnteringWindowState(email, requestId, linkToken));
    });

    void SetBusy(bool value)
    {
        IsBusy = value;
        window.EnableButtons(!value);
    }
}
