namespace PellucorSDK;

/// <summary>The methods of the native library.</summary>
public static class MethodNames
{
    public const string InitSDK = "initSDK";
    public const string AppOpen = "appOpen";
    public const string InitSupport = "initSupport";
    public const string ShowFAQ = "showFAQ";
    public const string ShowCreateTicket = "showCreateTicket";
    public const string Purchase = "purchase";
    public const string SetGameUserId = "setGameUserId";
    public const string SetFacebookId = "setFacebookId";
    public const string SetFacebookToken = "setFacebookToken";
    public const string SetLanguageInGame = "setLanguageInGame";
    public const string SendEvent = "sendEvent";
    public const string SetLogEnable = "setLogEnable";
    public const string isInitialized = "isInitialized";
    public const string SetTrackerId = "setTrackerId";
    public const string SetReferrer = "setReferrer";
    public const string SetPushToken = "setPushToken";
    public const string ValidatePurchase = "validatePurchase";
    public const string GetInstallUID = "getInstallUID";
    public const string GetDeviceInfo = "getDeviceInfo";
    public const string SetAbInfo = "setAbInfo";
    public const string SetOrvellId = "setOrvellId";
    public const string GetDeviceId = "getDeviceId";
    public const string GetAdvertiseId = "getAdvertiseId";
    public const string IsAppInstalled = "isAppInstalled";
    public const string OpenInstalledApp = "openInstalledApp";
}
