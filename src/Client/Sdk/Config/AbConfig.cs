using Newtonsoft.Json.Linq;

namespace PellucorSDK;

/// <summary>An A/B test and the player's group in it, as the service sends it and the file keeps it.</summary>
public sealed class AbData
{
    public int id;
    public string? key;
    public int groupId;
    public char characterGroupId;

    /// <summary>0 or less for a test without an end.</summary>
    public int endUnixTime;

    public Dictionary<string, JToken>? values;
}

public interface IAbConfig
{
    string? GetKey();
    int GetId();
    int GetGroupId();
    char GetCharacterGroupId();
    DateTime? GetEndTime();

    /// <summary>The test's own data.</summary>
    T? ParseData<T>(T? defaultValue = default);

    bool TryParseData<T>(out T? result);
}

public sealed class AbConfig(AbData data) : IAbConfig
{
    public AbData Data => data;

    public static AbConfig? Of(AbData? data) => data == null ? null : new(data);

    public string? GetKey() => data.key;
    public int GetId() => data.id;
    public int GetGroupId() => data.groupId;
    public char GetCharacterGroupId() => data.characterGroupId;
    public DateTime? GetEndTime() => data.endUnixTime > 0 ? DateTime.UnixEpoch.AddSeconds(data.endUnixTime) : null;
    public T? ParseData<T>(T? defaultValue = default) => TryParseData<T>(out var result) ? result : defaultValue;
    public bool TryParseData<T>(out T? result) => TryParseData(RemoteConfigsConstants.DEFAULT_CONFIG_KEY, out result);
    public bool TryParseData<T>(string key, out T? result) => RuntimeConfig.TryConvert(data.values, key, out result);
}
