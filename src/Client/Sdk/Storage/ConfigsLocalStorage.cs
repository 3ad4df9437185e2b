using Game;
using Newtonsoft.Json.Linq;

namespace PellucorSDK;

public sealed class ConfigsLocalData
{
    public string? appVersion;
    public AbData? ab;
    public ulong abSync;
    public Dictionary<string, JToken>? configs;
    public ulong configsSync;
}

/// <summary>The file of the remote configuration.</summary>
public sealed class ConfigsLocalStorage(bool isProduction)
    : EncryptedFile<ConfigsLocalData>("config", isProduction, SettingsHelper.RemoteConfigsPassword, "RemoteConfigs", SdkLog.RemoteConfigsDebug)
{
    public RuntimeConfig CreateRuntimeConfig() => new(Data.appVersion, AbConfig.Of(Data.ab), Data.abSync, Data.configs, Data.configsSync);

    public void SaveConfig(RuntimeConfig config)
    {
        Data.appVersion = config.appVersion;
        Data.ab = config.ab?.Data;
        Data.abSync = config.abSync;
        Data.configs = config.configs;
        Data.configsSync = config.configsSync;
        WriteLocalData();
    }

    protected override ConfigsLocalData TakeOverPreferences() => new()
    {
        ab = TakePreference<AbData>("remote_configs_ab"),
        abSync = TakePreference<ulong>("remote_configs_sync"),
        configs = TakePreference<Dictionary<string, JToken>>("remote_configs"),
    };
}
