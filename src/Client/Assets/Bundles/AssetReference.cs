using Platform;

namespace AsyncBundles;

/// <summary>Names an asset that lies in a bundle. Its id is the name under which its bundle's text lists it.</summary>
public abstract class AssetReference(string? guid)
{
    public string? Guid => guid;
    public bool HasGuid => !string.IsNullOrEmpty(guid);

    /// <summary>For callers that need a bundle's sprites or figures by their names, and no particular asset.</summary>
    public static AssetReference<string> ToBundle(string name) => new(Bundle.AssetOf(name));
}

/// <inheritdoc/>
public class AssetReference<T>(string? guid = null) : AssetReference(guid) where T : class
{
    /// <summary>The caller releases the reference.</summary>
    public AsyncReference<T> LoadAsync(object? context = null) => AsyncAssets.Retain<T>(Guid ?? "", context);

    /// <summary>Holds the asset while the lifetime lasts, and calls back with it, or with none when it can't be loaded.</summary>
    public AsyncReference<T> Load(Lifetime lifetime, Action<T?> loaded)
    {
        var reference = LoadAsync();
        if (lifetime.IsTerminated)
            reference.Dispose();
        lifetime.AddAction(reference.Dispose);
        reference.ExecuteOnResolved(lifetime, loaded);
        return reference;
    }
}

/// <summary>Names a template.</summary>
public sealed class SceneObjectReference(string? guid = null) : AssetReference<SceneObject>(guid);
