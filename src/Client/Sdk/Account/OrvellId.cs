namespace PellucorSDK;

/// <summary>Hears how <see cref="OrvellId.Init"/> ended. After a failure the account is the one of the last run, if any.</summary>
public interface IOrvellIdInitializationListener
{
    void OnInitialized(Account? account);
    void OnInitializationFailed(Account? account, string reason);
}

/// <summary>The maker's accounts, as far as the game asks for them: who is signed in on this device.</summary>
public static class OrvellId
{
    public static OrvellIdService Service { get; private set; } = new();

    /// <summary>The service has answered; before that no account counts.</summary>
    public static bool IsInitialized => Service.IsInitialized;

    public static Account? CurrentAccount => Service.Account;

    public static string GetVersion() => OrvellIdConstants.ORVELL_ID_VERSION;
    public static void SetLogger(ILogger? logger) => SdkLog.OrvellIdDebug.Logger = logger;

    public static void Init(IOrvellIdInitializationListener? listener) =>
        Service.Init(OrvellSettings.Instance.ApplicationId, OrvellSettings.Instance.IsProduction, listener);

    internal static void Reset()
    {
        Service = new();
        SetLogger(null);
    }
}
