namespace PellucorSDK;

/// <summary>A state behind the loading window. The next one begins when that window has gone.</summary>
public abstract class LoadingState : OverlayState
{
    IWindow? loadingScreen;

    public override void OnEnterState(OverlayController overlay)
    {
        base.OnEnterState(overlay);
        LoadWindow<IWindow>(ViewNames.LOADING_SCREEN, window =>
        {
            loadingScreen = window;
            window.Open();
            Load(window);
        });
    }

    protected abstract void Load(IWindow window);

    protected override void HandOver()
    {
        loadingScreen?.Close();
        loadingScreen?.GetDisablePromise().Done(ExitPromise.Resolve);
    }
}

/// <summary>The first state: it asks the service to confirm the account, or finds out how far a guest's sign-in has come.</summary>
public sealed class LoadingScreenState : LoadingState
{
    protected override void Load(IWindow window)
    {
        if (Service.Account is { IsRegistered: true } account)
        {
            var request = Service.Server.GetMyUser(account.Token, Service.ShouldForceAccountRequest());
            window.GetOpenAnimationPromise().Done(() => Overlay.CreateServerRequestController(request).Done(response => OnAnswer(response, window)));
        }
        else if (Service.LocalStorage.GetCodeRequest() is { } pending)
        {
            var linkToken = pending is { linkType: { } type, linkToken: { } value } ? new AuthLinkToken(type, value) : null;
            Overlay.Transition(new CodeEnteringWindowState(pending.email, pending.requestId, linkToken));
        }
        else
            TransitionToNotRegisteredState();
    }

    void OnAnswer(ServerResponse<UserResponseData> response, IWindow window)
    {
        if (HasExited)
            return;

        if (response.IsTokenExpiredError())
            ProcessExpiredTokenCase();
        else if (response.data is { token: { } token } user)
        {
            if (user.cached)
                Service.UpdateToken(token);
            else
                Service.UpdateRegisteredAccount(user);
            Overlay.Transition(new MainWindowState());
        }
        else
        {
            window.ForceClose();
            Overlay.CloseDueNetworkError();
        }
    }
}

/// <summary>Fetches an account for a player who quits without one, however many tries that takes, and closes the overlay.</summary>
public sealed class ReinitState : LoadingState
{
    protected override void Load(IWindow window) => Overlay.CreateServerRequestControllerNonCancelable(Service.Server.Init(forceReturn: true)).Done(response =>
    {
        if (HasExited)
            return;

        if (response.data is not { token: { } token } user)
        {
            Load(window);
            return;
        }

        if (user.isRegistered)
            Service.UpdateRegisteredAccount(user);
        else
            Service.UpdateGuestAccount(user.id, token);
        Overlay.Close();
    });
}
