using Platform;

namespace Game.Core;

/// <summary>Stands between the tree and one of the platform's stores: the plain one, or the protected one for credentials.</summary>
public sealed class PreferencesPersistanceProvider(Preferences preferences) : IPersistanceProvider
{
    public void SetInt(string key, int value) => preferences.Set(key, value);
    public int GetInt(string key, int defaultValue) => preferences.GetInt(key, defaultValue);
    public int GetInt(string key) => preferences.GetInt(key);
    public void SetFloat(string key, float value) => preferences.Set(key, value);
    public float GetFloat(string key, float defaultValue) => preferences.GetFloat(key, defaultValue);
    public float GetFloat(string key) => preferences.GetFloat(key);
    public void SetString(string key, string? value) => preferences.Set(key, value);
    public string GetString(string key, string defaultValue) => preferences.GetText(key, defaultValue);
    public string GetString(string key) => preferences.GetText(key);
    public bool HasKey(string key) => preferences.Has(key);
    public void DeleteKey(string key) => preferences.Delete(key);
    public void DeleteAll() => preferences.DeleteAll();
    public void Save() => preferences.Save();
}
