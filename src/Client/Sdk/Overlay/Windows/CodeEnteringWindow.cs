using System.Text.RegularExpressions;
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

    /// <summary>The next digit begins a new code.</summary>
    void ExpectNewCode();
}

public sealed partial class CodeEnteringWindow : Window, ICodeEnteringWindow
{
    CodeInputField codeField = null!;
    Button cancelButton = null!, submitButton = null!;
    Label emailText = null!, letterText = null!;
    SceneObject letterButton = null!;
    string? sentCode;
    LoaderView loader = null!;

    public UiEvent CancelButtonClickEvent => cancelButton.Clicked;
    public UiEvent<uint> SubmitCodeButtonClickEvent { get; } = new();

    public override void Open()
    {
        base.Open();
        EnableControls(true);
        codeField.ClearCode();
    }

    public void UpdateEmail(string? email)
    {
        emailText.Text = email ?? "";
        sentCode = FindCode(email);
        if (sentCode == null)
            ShowNote(LocalizationManager.Instance.GetText("CodeEntering.Folder"));
        else
        {
            letterButton.Active = true;
            letterText.Object.Active = false;
        }
    }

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

    public void ExpectNewCode() => codeField.InputField.SelectAll();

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
        letterText = note.AddText("", OverlayLook.Small, wraps: true);
        var button = note.AddAction(ButtonWeight.Quiet, "CodeEntering.Letter", "email");
        button.Clicked.Wire(ShowLetter);
        letterButton = button.Object;
    }

    /// <summary>The game's own server keeps its letters beside the game's files; those of any other are out of reach.</summary>
    static string? FindCode(string? email)
    {
        var folder = new DirectoryInfo(Path.Combine(Folders.Persistent, "server", "mail"));
        if (!folder.Exists)
            return null;

        var letters = folder.GetFiles().OrderByDescending(file => file.LastWriteTimeUtc).Select(file => File.ReadAllText(file.FullName));
        return letters.FirstOrDefault(letter => letter.StartsWith($"To: {email}\n")) is { } newest ? SixDigits().Match(newest).Value : null;
    }

    [GeneratedRegex(@"(?m)^\d{6}$")]
    private static partial Regex SixDigits();

    void ShowLetter()
    {
        ShowNote(string.Format(LocalizationManager.Instance.GetText("CodeEntering.Code"), sentCode));
        codeField.InputField.Focused = true;
    }

    void ShowNote(string text)
    {
        letterButton.Active = false;
        letterText.Object.Active = true;
        letterText.Text = text;
    }

    void EnableControls(bool value)
    {
        cancelButton.Interactable = value;
        submitButton.Interactable = value && codeField.IsCodeValid();
        codeField.SetInteractable(value);
    }

    void Submit()
    {
        if (codeField.IsCodeValid())
            SubmitCodeButtonClickEvent.Raise(codeField.GetCode());
        else
            codeField.InputField.Focused = true;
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
                Run(Service.Server.SubmitCode(requestId, code), window.StartCodeSubmitLoading, window.FinishCodeSubmitLoading, response => OnAnswer(window, response)));
            window.UpdateEmail(email);
        });
    }

    protected override void OnBackButtonClick() => Leave(new LoginWithEmailWindowState(email, linkToken));

    /// <summary>After any other failure the player may try again.</summary>
    void OnAnswer(ICodeEnteringWindow window, ServerResponse<UserResponseData> response)
    {
        if (response.internalClientError?.code
            is OrvellIdConstants.ERROR_REQUEST_EXPIRED or OrvellIdConstants.ERROR_CODE_EXPIRED or OrvellIdConstants.ERROR_TOO_MANY_WRONG_CODES)
            OnBackButtonClick();
        else if (response.internalClientError?.code == OrvellIdConstants.ERROR_CODE_NOT_VALID)
            window.ExpectNewCode();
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
