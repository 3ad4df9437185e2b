namespace PellucorSDK;

/// <summary>The account service's own screen above the game. While it is shown exactly one state is current, which decides what follows.</summary>
public sealed class OverlayController
{
    readonly ICanvasManager canvasManager;
    readonly List<ILoginServiceController> loginControllers;
    OverlayNavigation? navigation;
    IOrvellIdOverlayListener? listener;

    public OverlayController(OrvellIdService service, ICanvasManager canvasManager)
    {
        OrvellIdService = service;
        this.canvasManager = canvasManager;
        loginControllers = service.SocialLoginFactory.CreateLoginControllers(this);
    }

    public OrvellIdService OrvellIdService { get; }

    /// <summary>The manager for the orientation that the screen had when the overlay was shown.</summary>
    public IWindowManager CurrentWindowManager { get; private set; } = null!;

    public bool IsShown => navigation != null;

    /// <summary>While it is shown, this does nothing and the first listener stays.</summary>
    public void Show(IOrvellIdOverlayListener? overlayListener)
    {
        if (IsShown)
            return;

        listener = overlayListener;
        CurrentWindowManager = canvasManager.GetCurrentWindowManager();
        CurrentWindowManager.WindowMissing += OnWindowMissing;
        var started = navigation = new(this);
        CurrentWindowManager.LoadCanvas().Done(canvas =>
        {
            if (navigation != started)
                return;

            canvas.Open();
            started.Start(new LoadingScreenState());
        });
    }

    public void Transition(IOverlayState next) => navigation?.Transition(next);

    public void Close()
    {
        if (Hide())
            listener?.OnOverlayClosed(OrvellIdService.Account);
    }

    public void CloseDueNetworkError() => CloseWithError("No connection error");

    /// <summary>Tells nobody. False when it was not shown.</summary>
    public bool Hide()
    {
        if (navigation is not { } stopping)
            return false;

        navigation = null;
        stopping.Stop();
        CurrentWindowManager.WindowMissing -= OnWindowMissing;
        CurrentWindowManager.CloseCanvas();
        return true;
    }

    public ServerRequestController<T> CreateServerRequestController<T>(IServerRequest<T> request) => new(CurrentWindowManager, request, cancelable: true);

    /// <summary>Without a connection the player can only try again.</summary>
    public ServerRequestController<T> CreateServerRequestControllerNonCancelable<T>(IServerRequest<T> request) =>
        new(CurrentWindowManager, request, cancelable: false);

    public FacebookTokenRequestController CreateFacebookTokenRequestController() => new(CurrentWindowManager, new FacebookTokenRequest(listener));
    public void OnFacebookUnlinked() => listener?.OnFacebookUnlinked();
    public void OnGooglePlayGamesUnlinked() => listener?.OnGooglePlayGamesUnlinked();

    /// <summary>Whether the buttons of the outside services need a window of their own before that of the address.</summary>
    public bool ShouldLoginScreenBeSplitted() => CurrentWindowManager.ShouldLoginScreenBeSplitted(loginControllers.Count);

    public ILoginServiceController? GetLoginServiceControllerByType(string? type) => loginControllers.Find(service => service.GetServiceType() == type);
    public List<string> GetSupportedLoginServices() => loginControllers.ConvertAll(service => service.GetServiceType());

    public void SignOutFromLinkedSocialServices(Account account)
    {
        foreach (var service in loginControllers.Where(service => account.IsAnyAccountLinked(service.GetServiceType())))
            service.SignOut();
    }

    void OnWindowMissing(string name) => CloseWithError($"The window \"{name}\" is missing");

    void CloseWithError(string reason)
    {
        if (Hide())
            listener?.OnOverlayError(reason);
    }
}
