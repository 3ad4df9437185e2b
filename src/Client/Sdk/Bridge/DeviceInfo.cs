using Newtonsoft.Json;

namespace PellucorSDK;

/// <summary>The device as the native library knows it.</summary>
public sealed class DeviceInfo
{
    public string? DeviceId, Locale, Adid;

    public static DeviceInfo? Deserialize(string? json) => string.IsNullOrEmpty(json) ? null : JsonConvert.DeserializeObject<DeviceInfo>(json);
}
