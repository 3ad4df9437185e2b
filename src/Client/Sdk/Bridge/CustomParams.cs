using System.Globalization;

namespace PellucorSDK;

/// <summary>The parameters of one event, by the kind of their values. A key that is put again keeps its place.</summary>
public sealed class CustomParams
{
    /// <summary>Ends each entry in the texts that the library is given.</summary>
    public const string Separator = "pl_sep\n";

    readonly OrderedDictionary<string, double> mapDouble = [];
    readonly OrderedDictionary<string, string?> mapString = [];
    readonly OrderedDictionary<string, long> mapLong = [];

    public IReadOnlyDictionary<string, double> MapDouble => mapDouble;
    public IReadOnlyDictionary<string, string?> MapString => mapString;
    public IReadOnlyDictionary<string, long> MapLong => mapLong;
    public int Size => mapDouble.Count + mapString.Count + mapLong.Count;

    public string DoubleMap => MapToString(mapDouble, value => value.ToString("G15", CultureInfo.InvariantCulture));
    public string LongMap => MapToString(mapLong, value => value.ToString(CultureInfo.InvariantCulture));
    public string StringMap => MapToString(mapString, value => value);

    public void PutInt(string key, int value) => mapLong[key] = value;
    public void PutLong(string key, long value) => mapLong[key] = value;
    public void PutBool(string key, bool value) => mapLong[key] = value ? 1 : 0;
    public void PutDouble(string key, double value) => mapDouble[key] = value;
    public void PutString(string key, string? value) => mapString[key] = value;

    /// <summary>Puts a number, unless it is the smallest one, which stands for none.</summary>
    public void PutDefault(string key, int value)
    {
        if (value != int.MinValue)
            PutInt(key, value);
    }

    public int GetInt(string key) => (int)GetLong(key);
    public long GetLong(string key) => MapLong.GetValueOrDefault(key);
    public bool GetBool(string key) => GetLong(key) == 1;
    public double GetDouble(string key) => MapDouble.GetValueOrDefault(key);
    public string? GetString(string key) => MapString.GetValueOrDefault(key);

    public bool ContainsInt(string key) => mapLong.ContainsKey(key);
    public bool ContainsLong(string key) => mapLong.ContainsKey(key);
    public bool ContainsBool(string key) => mapLong.ContainsKey(key);
    public bool ContainsDouble(string key) => mapDouble.ContainsKey(key);
    public bool ContainsString(string key) => mapString.ContainsKey(key);

    static string MapToString<T>(OrderedDictionary<string, T> map, Func<T, string?> write) =>
        string.Concat(map.Select(entry => $"{entry.Key}={write(entry.Value)}{Separator}"));
}
