namespace Shared.Protocol;

/// <summary>Where client and server meet on one machine, unless their settings say otherwise.</summary>
public static class LocalHost
{
    /// <summary>Below the ports that systems hand out to outgoing connections, so that none takes it by chance.</summary>
    public const int Port = 18490;

    // What the server offers beside the game's own calls.
    public const string RemoteConfigsPath = "/configs";
    public const string AccountServicePath = "/orvell/";
    public const string BundlesPath = "/bundles/";
    public const string PrivacyPath = "/privacy";
    public const string SupportPath = "/support";
    public const string LogUploadPath = "/2/files/upload";

    public const int MaxUploadBytes = 1 << 20;
}
