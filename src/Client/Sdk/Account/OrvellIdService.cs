namespace PellucorSDK;

/// <summary>Keeps the current account, its file, the token of the service's calls and the native library in step.</summary>
public sealed class OrvellIdService(IOrvellIdFactory factory)
{
    public IUserAppsService UserAppsService { get; } = factory.CreateUserAppsService();
    public ISocialLoginFactory SocialLoginFactory { get; } = factory.CreateSocialLoginFactory();

    /// <summary>The overlay; none before it is first shown.</summary>
    public OverlayController? Overlay { get; private set; }

    public bool IsInitialized { get; internal set; }
    public Account? Account { get; internal set; }
    public short ApplicationId { get; private set; }
    public OrvellIdServer Server { get; private set; } = null!;
    public OrvellIdLocalStorage LocalStorage { get; private set; } = null!;

    /// <summary>After a failure it may be called again.</summary>
    public void Init(short applicationId, bool isProduction, IOrvellIdInitializationListener? listener)
    {
        if (IsInitialized || !Pellucor.IsInitialized)
        {
            listener?.OnInitializationFailed(Account, IsInitialized ? "OrvellId has been already initialized" : "OrvellId requires Pellucor initialization");
            return;
        }

        SdkLog.OrvellIdDebug.LogDebug($"versions: {OrvellIdConstants.GetUserAgentString()}");
        ApplicationId = applicationId;
        Server = factory.CreateServer(applicationId, isProduction);
        LocalStorage = factory.CreateLocalStorage(isProduction);
        UpdateAccountByLocalStorage();
        Server.Init(ShouldForceAccountRequest()).Send().Done(response => OnInitAnswered(response, listener));
    }

    public void Show(IOrvellIdOverlayListener? listener)
    {
        if (IsInitialized)
            (Overlay ??= new(this, factory.CreateCanvasManager())).Show(listener);
        else
            listener?.OnOverlayError("OrvellId init required");
    }

    public IPromise<LinkServiceResult> LinkFacebook(string facebookToken) => new LinkFacebookPromise(this, facebookToken).Send();
    public IPromise<LinkServiceResult> LinkGooglePlay(string authCode) => new LinkGooglePlayPromise(this, authCode).Send();

    public void SetAccount(Account? account)
    {
        Account = account;
        if (account != null)
            Server.SetToken(account.Token);
        UpdateAnalyticsId();
    }

    public void UpdateAccountByLocalStorage() => SetAccount(LocalStorage.GetAccount());

    public void UpdateRegisteredAccount(UserResponseData user)
    {
        if (user.cached)
            return;

        Replace(new()
        {
            id = user.id,
            token = user.token ?? "",
            email = user.email,
            applications = user.applications,
            links = user.links,
            isRegistered = true,
            cacheVersion = OrvellIdConstants.CACHE_VERSION,
        });
    }

    public void UpdateGuestAccount(long id, string token) => Replace(new() { id = id, token = token });

    public void UpdateToken(string token)
    {
        if (Account == null)
            return;

        Account.InternalAccount.token = token;
        Server.SetToken(token);
        SaveAccountToLocalStorage();
    }

    /// <summary>The service's calls keep the last token.</summary>
    public void RemoveAccount()
    {
        SetAccount(null);
        LocalStorage.RemoveAccount();
    }

    public void AddServiceToAccount(UserServiceData service)
    {
        if (Account == null)
            return;

        Account.AddSerice(service);
        SaveAccountToLocalStorage();
    }

    public void SaveAccountToLocalStorage() => LocalStorage.SaveAccount(Account!);
    public bool ShouldForceAccountRequest() => Account?.InternalAccount.cacheVersion != OrvellIdConstants.CACHE_VERSION;
    public void UpdateAnalyticsId() => Pellucor.SetOrvellId(Account is { IsRegistered: true } ? Account.Id : 0);

    void Replace(InternalAccount account)
    {
        SetAccount(new Account(account, isCached: false));
        SaveAccountToLocalStorage();
    }

    void OnInitAnswered(ServerResponse<InitResponseData> response, IOrvellIdInitializationListener? listener)
    {
        if (response.data is not { token: { } token } user)
        {
            var reason = response.internalClientError is { } error ? $"Internal error code: {error.code} message: {error.msg}" : "Network error";
            listener?.OnInitializationFailed(Account, reason);
            return;
        }

        if (user.cached)
            UpdateToken(token);
        else if (user.isRegistered)
            UpdateRegisteredAccount(user);
        else
            UpdateGuestAccount(user.id, token);

        IsInitialized = true;
        listener?.OnInitialized(Account);
    }
}
