namespace Game.Analytics;

/// <summary>Texts that one feature leaves for an event that is reported later, elsewhere.</summary>
public sealed class AnalyticsKeyValueProxyController : Controller
{
    readonly Dictionary<string, string> values = [];

    public void SaveValue(string key, string value) => values[key] = value;

    /// <summary>Empty for an unknown key.</summary>
    public string GetValue(string key) => values.GetValueOrDefault(key, "");

    protected override void OnDispose() => values.Clear();
}
