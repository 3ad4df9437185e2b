using Platform;

namespace PellucorSDK;

/// <summary>How a fetch ended. <c>newAbConfig</c> is a test that waits for <see cref="RemoteConfigs.ApplyAb"/>.</summary>
public readonly record struct ConfigResponse(bool success, IAbConfig? newAbConfig, ConfigResponseFlags flags);

/// <summary>Values and the A/B test that the maker sets from afar. Before <see cref="Init(string)"/>, calls are logged and dropped.</summary>
public static class RemoteConfigs
{
    static RemoteConfigsService? service;

    public static event Action<ConfigResponse>? FetchCompleted;

    public static bool IsInitialized => service != null;

    static RemoteConfigsService? Initialized
    {
        get
        {
            if (service == null)
                SdkLog.RemoteConfigsDebug.LogError("Remote Configs init required");
            return service;
        }
    }

    public static void Init() => Init(Device.Version);

    public static void Init(string applicationVersion)
    {
        if (service != null)
            SdkLog.RemoteConfigsDebug.LogError("Remote Configs has been already initialized");
        else
            service = new RemoteConfigsService(OrvellSettings.Instance.ApplicationId, OrvellSettings.Instance.IsProduction, applicationVersion);
    }

    public static void FetchConfigs(ConfigFilters filters) => Initialized?.FetchConfigs(filters, response => FetchCompleted?.Invoke(response));
    public static void ApplyAb() => Initialized?.ApplyAb();
    public static void ResetAb() => Initialized?.ResetAb();
    public static void ResetAll() => Initialized?.ResetAll();

    /// <summary>The active test, if any.</summary>
    public static IAbConfig? GetAbConfig() => service?.Config.ab;

    /// <summary>The active test as text, to carry it to another device.</summary>
    public static string? ExportAb() => Initialized?.ExportAb();

    public static bool ImportAb(string abString) => Initialized?.ImportAb(abString) ?? false;
    public static void SetLogger(ILogger? logger) => SdkLog.RemoteConfigsDebug.Logger = logger;

    internal static void Reset()
    {
        service = null;
        FetchCompleted = null;
        SetLogger(null);
    }
}
