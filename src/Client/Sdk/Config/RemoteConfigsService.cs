using Newtonsoft.Json;

namespace PellucorSDK;

/// <summary>
/// Keeps the remote values in step with their file and the native library. A new test does not count at once: it waits, in memory only, until the
/// game applies it, and until then there is no test at all.
/// </summary>
public sealed class RemoteConfigsService
{
    readonly string applicationVersion;
    readonly ConfigsLocalStorage localStorage;
    readonly ConfigServer server;
    AbConfig? newAbConfig;

    public RemoteConfigsService(short applicationId, bool isProduction, string applicationVersion)
    {
        this.applicationVersion = applicationVersion;
        localStorage = new ConfigsLocalStorage(isProduction);
        server = new ConfigServer(applicationId, isProduction, applicationVersion);
        Config = localStorage.CreateRuntimeConfig();
        ReportAbGroup();
        if (!Pellucor.IsInitialized)
            Pellucor.Initialize += _ => ReportAbGroup();
    }

    public RuntimeConfig Config { get; private set; }

    static SdkLog Log => SdkLog.RemoteConfigsDebug;

    public void FetchConfigs(ConfigFilters filters, Action<ConfigResponse> completed) => server.FetchConfigs(filters, Config).Done(response =>
    {
        if (response.data is { } answer)
            Merge(answer);
        completed(response.data == null ? default : new(success: true, newAbConfig, response.data.flags));
    });

    public void ApplyAb()
    {
        if (newAbConfig is not { } pending)
            return;

        newAbConfig = null;
        Save(Config with { ab = pending });
        Log.LogDebug($"Apply new A/B\nab = {JsonConvert.SerializeObject(pending.Data)}");
    }

    public void ResetAb()
    {
        Save(Config with { ab = null, abSync = 0 });
        Log.LogDebug("Reset A/B");
    }

    public void ResetAll()
    {
        Save(default);
        Log.LogDebug("Reset All");
    }

    public string ExportAb() => JsonConvert.SerializeObject(new AbExportData(Config.ab?.Data, Config.abSync));

    public bool ImportAb(string text)
    {
        Log.LogDebug($"Import Ab\nab= {text}");
        try
        {
            var imported = JsonConvert.DeserializeObject<AbExportData>(text) ?? throw new JsonException("The text is empty.");
            newAbConfig = null;
            Save(Config with { ab = AbConfig.Of(imported.ab), abSync = imported.abSync });
            return true;
        }
        catch (JsonException e)
        {
            Log.LogError($"Import Ab\nerror = {e.Message}");
            return false;
        }
    }

    void Merge(FetchConfigsResponseData answer)
    {
        var configs = Config.configs ?? answer.newConfigs;
        foreach (var (key, value) in answer.newConfigs?.ToList() ?? [])
            configs![key] = value;

        var keep = answer.flags.HasFlag(ConfigResponseFlags.Keep);
        if (!keep)
            newAbConfig = AbConfig.Of(answer.ab);
        Save(new(applicationVersion, keep ? Config.ab : null, answer.abSync, configs, answer.configsSync));
    }

    void Save(RuntimeConfig config)
    {
        Config = config;
        localStorage.SaveConfig(config);
        ReportAbGroup();
    }

    void ReportAbGroup() => Pellucor.SetAbInfo(Config.ab?.GetId() ?? 0, Config.ab?.GetGroupId() ?? 0);

    sealed record AbExportData(AbData? ab, ulong abSync);
}
