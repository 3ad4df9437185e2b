using Platform;

namespace Game.UI.Presets;

/// <summary>A preset that serves templates which may have to be fetched first.</summary>
public interface IPrefabPreset<in TKey>
{
    bool Contains(TKey key);

    /// <summary>The template; none when the preset has none for the key.</summary>
    Task<SceneObject?> GetPrefab(TKey key, CancellationToken token);
}
