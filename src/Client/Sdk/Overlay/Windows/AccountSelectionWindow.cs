using Game.UI;
using Platform;

namespace PellucorSDK;

/// <summary>Accounts are named by their address.</summary>
public interface IAccountSelectionWindow : IWindow
{
    UiEvent<string> SelectAccountButtonClickEvent { get; }
    UiEvent<string> RemoveAccountButtonClickEvent { get; }
    UiEvent ConnectAccountButtonClickEvent { get; }

    void AddSavedAccount(string email);
    void RemoveSavedAccount(string email);
    void StartAccountLoading(string email);
    void FinishAccountLoading(string email);
}

/// <summary>The accounts that were remembered when they were left; each is entered without a code.</summary>
public sealed class AccountSelectionWindow : Window, IAccountSelectionWindow
{
    ObjectPool<AccountView> accounts = null!;
    UiRect container = null!;
    Button connectButton = null!;

    public UiEvent<string> SelectAccountButtonClickEvent { get; } = new();
    public UiEvent<string> RemoveAccountButtonClickEvent { get; } = new();
    public UiEvent ConnectAccountButtonClickEvent => connectButton.Clicked;

    public override void Open()
    {
        base.Open();
        accounts.FreeAll();
        EnableButtons(true);
    }

    public void AddSavedAccount(string email) => accounts.GetFreeOrCreateNew(container).SetEmail(email);

    public void RemoveSavedAccount(string email)
    {
        if (ViewOf(email) is { } view)
            ObjectPool<AccountView>.FreeObject(view);
    }

    public void StartAccountLoading(string email)
    {
        if (ViewOf(email) is not { } view)
            return;

        view.StartLoading();
        EnableButtons(false);
        view.EnableButtons(true);
    }

    public void FinishAccountLoading(string email)
    {
        ViewOf(email)?.FinishLoading();
        EnableButtons(true);
    }

    protected internal override void Build(UiRect root)
    {
        var page = root.AddPage("people");
        page.AddTerm("AccountSelection.Title", OverlayLook.Title).PreferredSize(height: 110);
        container = page.AddCells();
        connectButton = page.AddAction(ButtonWeight.Quiet, "AccountSelection.Another", "plus");
        accounts = OverlayLook.Pool<AccountView>(AccountView.Build, view =>
        {
            view.AccountSelectButtonClickEvent.Wire(SelectAccountButtonClickEvent.Raise);
            view.AccountRemoveButtonClickEvent.Wire(RemoveAccountButtonClickEvent.Raise);
        });
    }

    AccountView? ViewOf(string email) => accounts.FindActiveObject(view => view.Email == email);

    void EnableButtons(bool value)
    {
        connectButton.Interactable = value;
        foreach (var view in accounts.GetAll())
            view.EnableButtons(value);
    }
}

public sealed class AccountView : Component
{
    public const string ANIMATOR_PARAMETER_NAME_LOADING = "Loading";

    Button selectButton = null!, removeButton = null!;
    Label emailText = null!;
    Animator animator = null!;

    public UiEvent<string> AccountSelectButtonClickEvent { get; } = new();
    public UiEvent<string> AccountRemoveButtonClickEvent { get; } = new();
    public string Email { get; private set; } = "";

    public void SetEmail(string email) => emailText.Text = Email = email;
    public void StartLoading() => animator.Set(ANIMATOR_PARAMETER_NAME_LOADING, true);
    public void FinishLoading() => animator.Set(ANIMATOR_PARAMETER_NAME_LOADING, false);
    public void EnableButtons(bool value) => selectButton.Interactable = removeButton.Interactable = value;

    internal static void Build(AccountView view, UiRect root)
    {
        var card = root.PreferredSize(height: 148).AddCard().Fill();
        card.AddSign("account").Anchor(Alignment.Left, 28, 0, 92, 92);
        view.emailText = card.AddName(OverlayLook.Strong).Fill(148, 0, 130);
        view.selectButton = card.AsButton();
        view.selectButton.Clicked.Wire(() => view.AccountSelectButtonClickEvent.Raise(view.Email));
        view.removeButton = root.AddGlyphButton("trashCanOutline").Anchor(Alignment.Right, -12, 0, 112, 112).IgnoreHurry();
        view.removeButton.Clicked.Wire(() => view.AccountRemoveButtonClickEvent.Raise(view.Email));

        var ring = root.AddSpinner(OverlayLook.Accent).Anchor(Alignment.Right, -42, 0, 52, 52);
        view.animator = root.AddFlags(flags =>
        {
            ring.Object.Active = flags.GetBool(ANIMATOR_PARAMETER_NAME_LOADING);
            view.removeButton.Object.Active = !ring.Object.Active;
        });
    }
}

public sealed class AccountSelectionWindowState : BaseWindowState
{
    IAccountSelectionWindow window = null!;

    OrvellIdLocalStorage Storage => Service.LocalStorage;

    public override void OnEnterState(OverlayController overlay)
    {
        base.OnEnterState(overlay);
        HideEmail();
        OpenWindow<IAccountSelectionWindow>(ViewNames.CONNECTED_ACCOUNT, opened =>
        {
            window = opened;
            Listen(window.SelectAccountButtonClickEvent, Select);
            Listen(window.RemoveAccountButtonClickEvent, Remove);
            Listen(window.ConnectAccountButtonClickEvent, Connect);
            for (var i = 0; i < Storage.GetSavedEmailsCount(); i++)
                window.AddSavedAccount(Storage.GetSavedEmail(i) ?? "");
        });
    }

    void Select(string email)
    {
        var request = Service.Server.GetMyUser(Storage.GetSavedEmailToken(email), forceReturn: true);
        Run(request, () => window.StartAccountLoading(email), () => window.FinishAccountLoading(email), response =>
        {
            if (response.data is { } user)
                EnterAccount(user);
            else if (response.IsTokenExpiredError())
            {
                Storage.RemoveSavedEmail(email);
                Overlay.Transition(new LoginWithEmailWindowState(email));
            }
        });
    }

    void Remove(string email)
    {
        if (IsBusy)
            return;

        Storage.RemoveSavedEmail(email);
        if (HasSavedEmails)
            window.RemoveSavedAccount(email);
        else
            TransitionToLoginState();
    }

    void Connect()
    {
        if (!IsBusy)
            TransitionToLoginState();
    }
}
