using Newtonsoft.Json;
using Platform;

namespace Game;

/// <summary>Names an asset of the built-in resources by an id that outlasts a new name or place. It is loaded when it is asked for.</summary>
public class ResourceReference(string guid = "")
{
    public string Guid { get; set; } = guid;

    /// <summary>The type of the asset.</summary>
    [JsonIgnore]
    public virtual Type Type => typeof(PlatformObject);

    /// <summary>The asset's present path; none for an unknown id.</summary>
    [JsonIgnore]
    public string? Path => ResourceReferenceData.GetPath(Guid);

    public static string SerializeType(Type type) => $"{type.FullName}, {type.Assembly.GetName().Name}";

    public T? GetAsset<T>() where T : class => Path is { } path ? Resources.BuiltIn.Load<T>(path) : null;
}

/// <inheritdoc/>
public class ResourceReference<T>(string guid = "") : ResourceReference(guid) where T : class
{
    public override Type Type => typeof(T);

    [JsonIgnore]
    public T? Asset => GetAsset<T>();

    public static implicit operator T?(ResourceReference<T> reference) => reference.Asset;

    /// <summary>The asset; none when it is missing or the token was cancelled.</summary>
    public async Task<T?> LoadAsync(CancellationToken token = default)
    {
        var asset = Path is { } path ? await Resources.BuiltIn.LoadLater<T>(path) : null;
        return token.IsCancellationRequested ? null : asset;
    }
}

public sealed class SceneObjectResourceReference(string guid = "") : ResourceReference<SceneObject>(guid);
