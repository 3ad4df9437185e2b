namespace PellucorSDK;

/// <summary>Hears how <see cref="OrvellId.Init"/> ended. After a failure the account is the one of the last run, if any.</summary>
public interface IOrvellIdInitializationListener
{
    void OnInitialized(Account? account);
    void OnInitializationFailed(Account? account, string reason);
}

/// <summary>Hears what happens in the overlay, and does for it what only the game can.</summary>
public interface IOrvellIdOverlayListener
{
    /// <summary>Called with the account that is current now, which may be a guest.</summary>
    void OnOverlayClosed(Account? account);

    void OnOverlayError(string reason);
    void OnFacebookLoginRequired(IFacebookTokenCallback callback);
    void OnFacebookUnlinked();
    void OnGooglePlayGamesUnlinked();
}

/// <summary>The maker's accounts: who is signed in on this device, and the overlay in which the player changes that.</summary>
public static class OrvellId
{
    static OrvellIdService? service;

    public static OrvellIdService Service => service ??= new(new OrvellIdFactory());

    /// <summary>The service has answered; before that no account counts.</summary>
    public static bool IsInitialized => Service.IsInitialized;

    public static Account? CurrentAccount => Service.Account;

    /// <summary>While it is, the back key belongs to the overlay.</summary>
    public static bool IsOverlayShown => Service.Overlay is { IsShown: true };

    public static void OverrideService(OrvellIdService replacement) => service = replacement;
    public static string GetVersion() => OrvellIdConstants.ORVELL_ID_VERSION;
    public static void SetLogger(ILogger? logger) => SdkLog.OrvellIdDebug.Logger = logger;

    public static void Init(IOrvellIdInitializationListener? listener) =>
        Service.Init(OrvellSettings.Instance.ApplicationId, OrvellSettings.Instance.IsProduction, listener);

    public static void Show(IOrvellIdOverlayListener? listener) => Service.Show(listener);
    public static void LinkFacebook(string facebookToken, Action<LinkServiceResult> onResult) => Service.LinkFacebook(facebookToken).Done(onResult);
    public static void LinkGooglePlay(string authCode, Action<LinkServiceResult> onResult) => Service.LinkGooglePlay(authCode).Done(onResult);

    /// <summary>Whether the overlay has that language; if not, it keeps the one that it had.</summary>
    public static bool SetLanguage(string languageCode) => LocalizationManager.Instance.UpdateLanguage(languageCode);

    internal static void Reset()
    {
        service = null;
        SetLogger(null);
    }
}
