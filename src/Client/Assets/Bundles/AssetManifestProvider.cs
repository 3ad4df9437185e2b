using Game;
using Platform;

namespace AsyncBundles;

/// <summary>Where an asset lies: its name in a bundle, or without one among the built-in resources.</summary>
public readonly record struct AssetPath(string Name, Bundle? Bundle);

public interface IManifestProvider
{
    /// <summary>Bytes of all bundles.</summary>
    long TotalSize { get; }

    AssetsManifest Manifest { get; }
    bool TryGetByGuid(string guid, out AssetPath path);
    bool TryGetBundle(string name, out Bundle? bundle);
}

/// <summary>What the placeholders in addresses stand for on this device.</summary>
public sealed record AssetProviderSettings(string Host, string StreamingAssets, string DataPath, string PersistentDataPath)
{
    public static AssetProviderSettings Create() => new(SettingsHelper.Host.TrimEnd('/'), Folders.Streaming, Folders.Data, Folders.Persistent);

    public string? ReplacementOf(AssetPathKey key) => key.Type switch
    {
        AssetPathKeyType.StreamingAssets => StreamingAssets,
        AssetPathKeyType.DataPath => DataPath,
        AssetPathKeyType.PersistentDataPath => PersistentDataPath,
        _ => key.Key == AssetPathKey.Host ? Host : key.Value,
    };
}

/// <summary>
/// The index over the manifest. Of several entries with one name the last counts; a name that no bundle has is logged and skipped. It is built on
/// another thread and rewrites the manifest's addresses in place.
/// </summary>
public sealed class AssetManifestProvider : IManifestProvider
{
    readonly Dictionary<string, AssetPath> mapByGuid = [];
    readonly Dictionary<string, Bundle> mapBundle = [];

    public AssetManifestProvider(AssetsManifest manifest, AssetProviderSettings settings)
    {
        Manifest = manifest;
        TotalSize = manifest.Bundles.Sum(bundle => bundle.FileSize);

        var keys = new OrderedDictionary<string, AssetPathKey>();
        foreach (var key in manifest.KeyPaths)
            keys[key.Key] = key;
        foreach (var bundle in manifest.Bundles)
        {
            foreach (var key in keys.Values)
                bundle.Uri = bundle.Uri.Replace(key.Key, settings.ReplacementOf(key));
            mapBundle[bundle.Name] = bundle;
        }

        foreach (var bundle in mapBundle.Values.Where(bundle => bundle.Dependencies is [_, ..]))
            bundle.DependencyBundles = [.. bundle.Dependencies!.Select(name => Find(name, bundle.Name)).OfType<Bundle>()];

        foreach (var asset in manifest.Assets)
        {
            if (string.IsNullOrEmpty(asset.Bundle))
                mapByGuid[asset.Guid] = new(asset.Name, null);
            else if (Find(asset.Bundle, asset.Name) is { } bundle)
                mapByGuid[asset.Guid] = new(asset.Name, bundle);
        }
    }

    public long TotalSize { get; }
    public AssetsManifest Manifest { get; }

    public bool TryGetByGuid(string guid, out AssetPath path) => mapByGuid.TryGetValue(guid, out path);
    public bool TryGetBundle(string name, out Bundle? bundle) => mapBundle.TryGetValue(name, out bundle);

    Bundle? Find(string name, string user)
    {
        if (!TryGetBundle(name, out var bundle))
            Log.Write(LogType.Error, $"AsyncAssets: \"{user}\" names the bundle \"{name}\", which the manifest lacks.");
        return bundle;
    }
}
