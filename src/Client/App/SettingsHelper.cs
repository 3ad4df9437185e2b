using System.Security.Cryptography;
using Newtonsoft.Json;
using Platform;
using Shared.Protocol;

namespace Game;

/// <summary>
/// What is settled with the build: addresses, links, store ids, a few constants of tuning. Keys of outside services have no value
/// here; they, and any other setting, are read from <c>settings.json</c> in the folder where the game keeps its files.
/// </summary>
public static class SettingsHelper
{
    public const float TiksInSecond = 30;

    // Width over height, from which a screen counts as a long phone, a standard phone, a tablet.
    public const float LongAspect = 0.45f, StandardAspect = 0.526f, TabletAspect = 0.625f;

    /// <summary>Seconds in the background after which the game starts anew.</summary>
    public const float MaxPauseInBackground = 300;

    public const bool UseClanEnergy = true;

    static (string File, Dictionary<string, string>? Values)? own;

    /// <summary>The settings file is there, but it can't be read: all its settings count as not set.</summary>
    public static bool IsFileUnreadable => ReadOnce() == null;

    // A link that is empty has no button, and opens nothing.
    public static string SupportMail => Setting(nameof(SupportMail));

    /// <summary>Where the game's server is, until it names another address itself. One that this program runs may have had to take another port.</summary>
    public static string Host => OwnServer.Current?.Address ?? HostSetting;

    /// <summary>At first the server on this machine.</summary>
    public static string HostSetting => Setting(nameof(Host), $"http://127.0.0.1:{LocalHost.Port}");

    public static string RemoteConfigsUrl => Setting(nameof(RemoteConfigsUrl), OnHost(LocalHost.RemoteConfigsPath));
    public static string RemoteConfigsTestUrl => Setting(nameof(RemoteConfigsTestUrl), RemoteConfigsUrl);
    public static string OrvellIdUrl => Setting(nameof(OrvellIdUrl), OnHost(LocalHost.AccountServicePath));
    public static string OrvellIdTestUrl => Setting(nameof(OrvellIdTestUrl), OrvellIdUrl);
    public static string SupportLink => Setting(nameof(SupportLink), OnHost(LocalHost.SupportPath));
    public static string PrivacyPolicyLink => Setting(nameof(PrivacyPolicyLink), OnHost(LocalHost.PrivacyPath));
    public static string TermsOfUseLink => Setting(nameof(TermsOfUseLink));
    public static string FBLink => Setting(nameof(FBLink));
    public static string InstagramLink => Setting(nameof(InstagramLink));
    public static string YoutubeLink => Setting(nameof(YoutubeLink));
    public static bool HasSocialLinks => FBLink + InstagramLink + YoutubeLink != "";
    public static string BundleId => Setting(nameof(BundleId));
    public static string iOSAppId => Setting(nameof(iOSAppId));
    public static string AndroidUpdateUrl => BundleId == "" ? "" : "https://play.google.com/store/apps/details?id=" + BundleId;
    public static string AndroidRateUrl => AndroidUpdateUrl;
    public static string iOSRateUrl => iOSAppId == "" ? "" : $"https://apps.apple.com/app/id{iOSAppId}?mt=8";

    /// <summary>Switches the cheats and other tools for developers on.</summary>
    public static bool DebugTools => Setting(nameof(DebugTools)).Equals(bool.TrueString, StringComparison.OrdinalIgnoreCase);

    public static string LogUploadUrl => Setting(nameof(LogUploadUrl), OnHost(LocalHost.LogUploadPath));
    public static string LogUploadToken => Setting(nameof(LogUploadToken));
    public static string AppsFlyerDevKey => Setting(nameof(AppsFlyerDevKey));
    public static string IronSourceKey => Setting(nameof(IronSourceKey));
    public static string FennariKey => Setting(nameof(FennariKey));
    public static string BugsnagKey => Setting(nameof(BugsnagKey));
    public static string BugsnagReleaseStage => Game.Context.IsDebug ? "debug" : "production";

    // The two keys and the vector that encrypt the SDK's two files: 16 letters and digits each.
    public static string RemoteConfigsPassword => InstallationSecret(nameof(RemoteConfigsPassword));
    public static string OrvellIdPassword => InstallationSecret(nameof(OrvellIdPassword));
    public static string SdkFileVector => InstallationSecret(nameof(SdkFileVector));

    public static string GetBuildVersion() => Resources.BuiltIn.Load<string>("build_version")?.Trim() ?? GetBuildNumberFromFile();

    public static string GetBuildNumberFromFile() =>
        Resources.BuiltIn.Load<string>("lastversion") is { } build ? $"{Device.Version}.{build.Trim()}" : Device.Version;

    /// <summary>The code by which the server knows the platform: always that of Android.</summary>
    public static int GetCurrentPlatform() => 0;

    static string OnHost(string path) => Host.TrimEnd('/') + path;

    /// <summary>Unless the settings file has it, it is made once and kept in the protected store.</summary>
    static string InstallationSecret(string name)
    {
        if (Setting(name) is { Length: > 0 } given)
            return given;

        var key = $"/{nameof(SettingsHelper)}/{name}";
        if (!Preferences.Protected.Has(key))
        {
            Preferences.Protected.Set(key, RandomNumberGenerator.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", 16));
            Preferences.Protected.Save();
        }

        return Preferences.Protected.GetText(key);
    }

    /// <summary>A value from the settings file; keys that are not there are empty.</summary>
    static string Setting(string name, string missing = "") => ReadOnce()?.GetValueOrDefault(name) ?? missing;

    static Dictionary<string, string>? ReadOnce()
    {
        var file = Path.Combine(Folders.Persistent, "settings.json");
        if (own?.File != file)
            own = (file, Read(file));
        return own.Value.Values;
    }

    static Dictionary<string, string>? Read(string file)
    {
        try
        {
            return File.Exists(file) ? JsonConvert.DeserializeObject<Dictionary<string, string>>(File.ReadAllText(file)) ?? [] : [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            // The message of the reader may quote a value.
            Log.Write(LogType.Error, $"The settings in {file} can't be read ({e.GetType().Name}); the built-in ones are used.");
            return null;
        }
    }
}
