using Game;
using Newtonsoft.Json.Linq;
using Platform;

namespace PellucorSDK;

public static class RemoteConfigsConstants
{
    public const string DEFAULT_CONFIG_KEY = "$";

    public static string GetUserAgentString() => $"PellucorSDK/{Pellucor.GetVersion()} Tolvane/{Device.Version}";
}

public enum ConfigRequestFlags { None = 0, VersionUpdated = 1 }

[Flags]
public enum ConfigResponseFlags
{
    None = 0,

    /// <summary>The device's test is still the right one.</summary>
    Keep = 1,
    Filtered = 2,
    Missed = 4,
}

public sealed record FetchConfigsResponseData(ulong abSync, ConfigResponseFlags flags, AbData? ab, ulong configsSync, Dictionary<string, JToken>? newConfigs);

/// <summary>What the game tells the service about the player. A key may be put once; "ab" and keys of one character belong to the request itself.</summary>
public sealed class ConfigFilters
{
    readonly OrderedDictionary<string, object> map = [];

    public IReadOnlyDictionary<string, object> Map => map;

    public void PutBool(string key, bool value) => map.Add(key, value);
    public void PutInt(string key, int value) => map.Add(key, value);
    public void PutFloat(string key, float value) => map.Add(key, value);
    public void PutString(string key, string value) => map.Add(key, value);
}

/// <summary>The one call of the remote-configuration service.</summary>
public sealed class ConfigServer(short applicationId, bool isProduction, string applicationVersion)
{
    public IPromise<ServerResponse<FetchConfigsResponseData>> FetchConfigs(ConfigFilters filters, RuntimeConfig config)
    {
        var body = new OrderedDictionary<string, object>(filters.Map.Where(filter => filter.Key != "ab"))
        {
            ["#"] = applicationId,
            ["$"] = config.abSync,
            ["c"] = config.configsSync,
            ["v"] = applicationVersion,
            ["p"] = Pellucor.GetPlatformId(),
            ["f"] = applicationVersion == config.appVersion ? ConfigRequestFlags.None : ConfigRequestFlags.VersionUpdated,
        };
        if (config.ab != null)
            body["ab"] = config.ab.GetGroupId();

        var address = isProduction ? SettingsHelper.RemoteConfigsUrl : SettingsHelper.RemoteConfigsTestUrl;
        return new ServerPostRequest<object, FetchConfigsResponseData>(
            address, body, RemoteConfigsConstants.GetUserAgentString(), SdkLog.RemoteConfigsDebug.Logger).Send();
    }
}
