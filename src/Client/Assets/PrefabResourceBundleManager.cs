using Game.UI.Presets;

namespace Game;

/// <summary>Like its base, but the templates that a preset lists come through that preset instead of from the built-in resources.</summary>
public sealed class PrefabResourceBundleManager : PrefabResourceManager
{
    IPrefabPreset<string>? preset;

    /// <summary>A path keeps the preset with which it was first asked for.</summary>
    public ResourceResult GetPrefab(string path, IPrefabPreset<string> preset)
    {
        this.preset = preset;
        return GetPrefab(path);
    }

    public override ResourceResult InstantiateResourceResult(string path) => new global::Utils.ResourceBundles.ResourceResult(path, preset);
}
