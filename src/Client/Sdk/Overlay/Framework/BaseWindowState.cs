namespace PellucorSDK;

/// <summary>A state below the header, whose back and quit buttons it answers. The header stays open from one such state to the next.</summary>
public abstract class BaseWindowState : OverlayState
{
    /// <summary>A request runs; the player can neither go back nor quit.</summary>
    public bool IsBusy { get; protected set; }

    protected virtual bool IsBackButtonVisible => false;

    public override void OnEnterState(OverlayController overlay)
    {
        base.OnEnterState(overlay);
        WithHeader(header =>
        {
            header.Open();
            Listen(header.BackButtonClickEvent, GoBack);
            Listen(header.QuitButtonClickEvent, OnQuitButtonClick);
            if (IsBackButtonVisible)
                header.ShowBackButton();
            else
                header.HideBackButton();
        });
        Listen(overlay.CurrentWindowManager.Canvas.QuitButtonClickEvent, OnQuitButtonClick);
        Listen(overlay.CurrentWindowManager.Canvas.EcsapeButtonClickEvent, OnEscapeButtonClick);
    }

    /// <summary>Never called while the state is busy.</summary>
    protected virtual void OnBackButtonClick() { }

    protected void GoBack()
    {
        if (!IsBusy)
            OnBackButtonClick();
    }

    protected void UpdateEmail(string? email) => WithHeader(header => header.UpdateEmail(email));
    protected void HideEmail() => WithHeader(header => header.HideEmail());

    /// <summary>Opens the state's window as soon as it is there, and closes it when the state ends.</summary>
    protected void OpenWindow<T>(string name, Action<T> onOpened) where T : class, IWindow => LoadWindow<T>(name, window =>
    {
        window.Open();
        AtExit(window.Close);
        onOpened(window);
    });

    /// <summary>Runs a request with the windows for its failures, and is busy until the player has seen them. Ignored while busy.</summary>
    protected void Run<T>(IServerRequest<T> request, Action startLoading, Action finishLoading, Action<ServerResponse<T>> onAnswer)
    {
        if (IsBusy)
            return;

        IsBusy = true;
        startLoading();
        Overlay.CreateServerRequestController(request).Done(response =>
        {
            IsBusy = false;
            finishLoading();
            if (!HasExited)
                onAnswer(response);
        });
    }

    protected void EnterAccount(UserResponseData user)
    {
        Service.UpdateRegisteredAccount(user);
        Overlay.Transition(new MainWindowState());
    }

    /// <summary>The game is never left without an account: after an expired token a guest is fetched first.</summary>
    void OnQuitButtonClick()
    {
        if (IsBusy)
            return;

        WithHeader(header => header.Close());
        if (Service.Account != null)
            Overlay.Close();
        else
            Overlay.Transition(new ReinitState());
    }

    void OnEscapeButtonClick()
    {
        if (IsBackButtonVisible)
            GoBack();
        else
            OnQuitButtonClick();
    }

    void WithHeader(Action<IHeaderWindow> action) => LoadWindow(ViewNames.HEADER, action);
}
