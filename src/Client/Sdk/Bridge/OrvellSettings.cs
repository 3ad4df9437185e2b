namespace PellucorSDK;

/// <summary>How the maker's services know this game, and which ways of signing in it offers.</summary>
public sealed class OrvellSettings
{
    public static OrvellSettings Instance { get; internal set; } = new();

    /// <summary>Otherwise the services' test addresses and files are used.</summary>
    public bool IsProduction { get; set; }

    public short ApplicationId => 1;
    public string StringApplicationId => "Tolvane";
    public string GoogleClientId => "";
    public bool IsAppleAuthEnabled => true;
    public bool IsGoogleAuthAndroidEnabled => true;
    public bool IsGoogleAuthIosEnabled => true;
    public bool IsGameCenterAuthEnabled => true;
    public bool IsGooglePlayAuthEnabled => true;
}
