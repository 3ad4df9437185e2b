using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Platform;
using Settings.Game;
using Shared.Json;

namespace Game;

/// <summary>Finds the settings document of the version that the server names: at hand, in the cache, built in, or by a download. Then binds it.</summary>
public sealed class GameSettingsLoader : Controller
{
    public const string BuiltInPath = "GameSettings/GameSettings";

    /// <summary>A server that names this version accepts any copy.</summary>
    public static readonly Version AnyVersion = new(0, 0);

    /// <summary>The key of the cached document's checksum. Without the checksum, a damaged number could pass for a good one.</summary>
    const string SumKey = "ServerGameSettingsSum";

    [Inject] readonly IInjector injector = null!;
    [Inject] readonly Game game = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly ResourcesPath paths = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;

    Signal<GameSettings> onGameSettingsSet = null!;
    Lifetime.Definition loading = null!;
    CachedDownload cache = null!;

    public ISignalSubsribe<GameSettings> OnGameSettingsSet => onGameSettingsSet;

    public float GetProgress() => loading.IsTerminated ? 1 : cache.Progress;

    public async Task<bool> LoadGameSettings(string address, Version serverVersion)
    {
        Trace(nameof(LoadGameSettings), $"{address} {serverVersion}");
        if (injector.Resolve<GameSettings>() is { } bound && bound.Version == serverVersion)
            return Set(bound, "settings is available");
        if (ReadCachedGameSettings() is { } cached && !CheckNeedUpdate(cached.Version, serverVersion))
            return Set(cached, "inject cached version");
        if (ReadBuiltIn() is { } builtIn && !CheckNeedUpdate(builtIn.Version, serverVersion))
            return Set(builtIn, "inject internal version");

        Trace(nameof(LoadGameSettings), $"try to download {address}");
        if (await DownloadGameSettings(address) is { } downloaded)
            return Set(downloaded, "download is: success");

        Trace(nameof(LoadGameSettings), "download is: fail");
        ClearCachedGameSettings();
        return false;
    }

    public void ClearCachedGameSettings()
    {
        if (!cache.Exists)
            return;

        Trace(nameof(ClearCachedGameSettings), "file exist");
        cache.Delete();
        Trace(nameof(ClearCachedGameSettings), "file was deleted");
    }

    protected override void OnPreinitialize()
    {
        onGameSettingsSet = new(Lifetime);
        cache = new CachedDownload(paths.ServerSettingsPath);
        loading = Lifetime.DefineNested("settings");
    }

    protected override void OnInitialize() => preloader.Open(loading.Lifetime, new ProgressProviderFunc("DownloadAndCacheGameSettings", GetProgress));

    static bool CheckNeedUpdate(Version ours, Version server)
    {
        var isNeeded = ours != server && server != AnyVersion;
        Trace(nameof(CheckNeedUpdate), isNeeded ? "TRUE" : "FALSE");
        return isNeeded;
    }

    /// <summary>Any JSON object reads as a document, an error's body too; so one without version or constants is refused.</summary>
    static GameSettings Parse(string text) => GameSettingsJson.Read(text) is { Version: not null, Constants: not null } settings
        ? settings
        : throw new JsonSerializationException("The settings have no version or no constants.");

    static GameSettings? ReadBuiltIn()
    {
        try
        {
            return Resources.BuiltIn.Load<string>(BuiltInPath) is { } text ? Parse(text) : null;
        }
        catch (JsonException e)
        {
            Log.Exception(e);
            return null;
        }
    }

    static void Trace(string operation, string text) => Log.Write(LogType.Log, $"#{nameof(GameSettingsLoader)}.{operation} {text}");

    bool Set(GameSettings settings, string source)
    {
        Trace(nameof(LoadGameSettings), source);
        injector.ToValue(settings);
        onGameSettingsSet.Fire(settings);
        loading.Terminate();
        return true;
    }

    GameSettings? ReadCachedGameSettings(bool isNew = false)
    {
        if (!cache.Exists)
            return null;

        Trace(nameof(ReadCachedGameSettings), "File.Exists");
        TimeTracker.Start(TimeTracker.TrackId.ReadCachedGameSettings);
        try
        {
            var text = File.ReadAllText(cache.Path, new UTF8Encoding(false, throwOnInvalidBytes: true));
            var sum = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
            if (!isNew && sum != Preferences.Plain.GetText(SumKey))
                throw new InvalidDataException("It has changed since it was downloaded.");

            var settings = Parse(text);
            Preferences.Plain.Set(SumKey, sum);
            Preferences.Plain.Save();
            Trace(nameof(ReadCachedGameSettings), $"result = {settings.Version}");
            return settings;
        }
        catch (Exception e) when (e is JsonException or DecoderFallbackException or InvalidDataException or IOException or UnauthorizedAccessException)
        {
            ClearCachedGameSettings();
            Log.Write(LogType.Error, $"#GameSettingsLoader.ReadCachedGameSettings: Exception: Can't read cached GameSettings, {e}");
            return null;
        }
        finally
        {
            TimeTracker.Stop(TimeTracker.TrackId.ReadCachedGameSettings);
        }
    }

    async Task<GameSettings?> DownloadGameSettings(string address)
    {
        TimeTracker.Start(TimeTracker.TrackId.LoadGameSettingsRequest);
        var settings = await cache.Download(game, address, authorization.AccessToken) ? ReadCachedGameSettings(isNew: true) : null;
        TimeTracker.Stop(TimeTracker.TrackId.LoadGameSettingsRequest);
        Trace("DownloadAndCacheGameSettings", settings == null ? "Fail" : "Success");
        return settings;
    }
}
