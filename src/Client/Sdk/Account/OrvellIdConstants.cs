namespace PellucorSDK;

public static class OrvellIdConstants
{
    public const string ORVELL_ID_VERSION = "1.3.2";

    /// <summary>A stored account of this version is complete; any other is fetched anew.</summary>
    public const int CACHE_VERSION = 2;

    public const int ERROR_INVALID_INPUT = 1;
    public const int ERROR_REQUEST_EXPIRED = 2;
    public const int ERROR_CODE_NOT_VALID = 3;
    public const int ERROR_CODE_EXPIRED = 4;
    public const int ERROR_APP_ID_NOT_VALID = 5;
    public const int ERROR_FACEBOOK_TOKEN_IS_NOT_VALID = 6;
    public const int ERROR_INVALID_OR_EXPIRED_TOKEN = 7;
    public const int ERROR_ANOTHER_SERVICE_ACCOUNT_LINKED = 8;
    public const int ERROR_SERVICE_ACCOUNT_ALREADY_LINKED_TO_ANOTHER_USER = 9;
    public const int ERROR_APPLE_TOKEN_IS_NOT_VALID = 10;
    public const int ERROR_TOO_MANY_WRONG_CODES = 11;
    public const int ERROR_GOOGLE_TOKEN_IS_NOT_VALID = 20;

    public const string SERVICE_TYPE_FACEBOOK = "facebook";
    public const string SERVICE_TYPE_APPLE_ID = "appleid";
    public const string SERVICE_TYPE_GOOGLE = "google";
    public const string SERVICE_TYPE_GAME_CENTER = "gamecenter";
    public const string SERVICE_TYPE_GOOGLE_PLAY = "googleplay";

    public static string GetUserAgentString() => $"OrvellID/{ORVELL_ID_VERSION} {RemoteConfigsConstants.GetUserAgentString()}";
}
