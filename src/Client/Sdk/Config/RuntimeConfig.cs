using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace PellucorSDK;

/// <summary>All remote values that the device has. The two stamps tell the service what it need not send again.</summary>
public readonly record struct RuntimeConfig(string? appVersion, AbConfig? ab, ulong abSync, Dictionary<string, JToken>? configs, ulong configsSync)
{
    public T? ParseConfig<T>(string key, T? defaultValue = default) => TryParseConfig<T>(key, out var result) ? result : defaultValue;

    /// <summary>A value of the active test goes before the common one.</summary>
    public bool TryParseConfig<T>(string key, out T? result) => (ab != null && ab.TryParseData(key, out result)) || TryParseDefaultConfig(key, out result);

    public bool TryParseDefaultConfig<T>(string key, out T? result) => TryConvert(configs, key, out result);

    internal static bool TryConvert<T>(Dictionary<string, JToken>? values, string key, out T? result)
    {
        result = default;
        if (values?.GetValueOrDefault(key) is not { } value)
            return false;

        try
        {
            result = value.ToObject<T>();
            return true;
        }
        catch (Exception e) when (e is JsonException or ArgumentException or FormatException or InvalidCastException or OverflowException)
        {
            return false;
        }
    }
}
