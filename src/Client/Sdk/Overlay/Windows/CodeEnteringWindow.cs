using Game.UI;
using Platform;

namespace PellucorSDK;

public interface ICodeEnteringWindow : IWindow
{
    UiEvent CancelButtonClickEvent { get; }
    UiEvent<uint> SubmitCodeButtonClickEvent { get; }

    void UpdateEmail(string? email);
    void StartCodeSubmitLoading();
    void FinishCodeSubmitLoading();
}

public sealed class CodeEnteringWindow : Window, ICodeEnteringWindow
{
    CodeInputField codeField = null!;
    Button cancelButton = null!, submitButton = null!;
    Label emailText = null!, folderText = null!;
    LoaderView loader = null!;

    public UiEvent CancelButtonClickEvent => cancelButton.Clicked;
    public UiEvent<uint> SubmitCodeButtonClickEvent { get; } = new();

    /// <summary>The game's own server keeps its data beside the game's; of any other only the folder's name is known.</summary>
    static string MailFolder => Path.Combine(Folders.Persistent, "server", "mail") is var own && Directory.Exists(own) ? own : Path.Combine("server", "mail");

    public override void Open()
    {
        base.Open();
        EnableControls(true);
        codeField.ClearCode();
        folderText.Text = MailFolder;
    }

    public void UpdateEmail(string? email) => emailText.Text = email ?? "";

    public void StartCodeSubmitLoading()
    {
        EnableControls(false);
        loader.ShowLoader();
    }

    public void FinishCodeSubmitLoading()
    {
        EnableControls(true);
        loader.HideLoader();
    }

    protected internal override void Build(UiRect root)
    {
        var page = root.AddPage("letter");
        page.AddTerm("CodeEntering.Title", OverlayLook.Title);
        var address = page.AddColumn(4);
        address.AddTerm("CodeEntering.Text", OverlayLook.Body);
        emailText = address.AddName(OverlayLook.Strong, Alignment.Centre).PreferredSize(height: 56);

        codeField = CodeInputField.Add(page);
        codeField.ValueChangedEvent.Wire(() => submitButton.Interactable = codeField.IsCodeValid());
        var buttons = page.AddActionRow();
        cancelButton = buttons.AddAction(ButtonWeight.Plain, "CodeEntering.Cancel");
        submitButton = buttons.AddAction(ButtonWeight.Main, "CodeEntering.Submit");
        submitButton.Clicked.Wire(Submit);
        codeField.InputField.OnEnter(Submit);
        loader = submitButton.AddLoader(Colour.White);

        var note = page.AddShape(OverlayLook.Tint).Rect;
        note.Object.Add(new VerticalGroup { Padding = new Margins(32, 22, 32, 24), Spacing = 6 });
        note.AddTerm("CodeEntering.Folder", OverlayLook.Small);
        folderText = note.AddText("", OverlayLook.Strong with { Size = 27 }, wraps: true);
        folderText.Options = TextOptions.Wraps | TextOptions.Literal;
    }

    void EnableControls(bool value)
    {
        cancelButton.Interactable = submitButton.Interactable = value;
        codeField.SetInteractable(value);
    }

    void Submit()
    {
        if (codeField.IsCodeValid()) SubmitCodeButtonClickEvent.Raise(codeField.GetCode());
    }
}

public sealed class CodeEnteringWindowState(string? email, string? requestId, AuthLinkToken? linkToken) : BaseWindowState
{
    protected override bool IsBackButtonVisible => true;

    public override void OnEnterState(OverlayController overlay)
    {
        base.OnEnterState(overlay);
        OpenWindow<ICodeEnteringWindow>(ViewNames.CODE_ENTERING, window =>
        {
            Listen(window.CancelButtonClickEvent, GoBack);
            Listen(window.SubmitCodeButtonClickEvent, code =>
                Run(Service.Server.SubmitCode(requestId, code), window.StartCodeSubmitLoading, window.FinishCodeSubmitLoading, OnAnswer));
            window.UpdateEmail(email);
        });
    }

    protected override void OnBackButtonClick() => Leave(new LoginWithEmailWindowState(email, linkToken));

    /// <summary>After any other failure the player may correct the code.</summary>
    void OnAnswer(ServerResponse<UserResponseData> response)
    {
        if (response.internalClientError?.code is OrvellIdConstants.ERROR_REQUEST_EXPIRED or OrvellIdConstants.ERROR_CODE_EXPIRED) OnBackButtonClick();
        else if (response.data is { } user)
        {
            Service.UpdateRegisteredAccount(user);
            Leave(new SuccessfulConnectionWindowState());
        }
    }

    void Leave(IOverlayState next)
    {
        Overlay.Transition(next);
        Service.LocalStorage.RemoveCodeRequest();
    }
}
