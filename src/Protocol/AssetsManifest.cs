using Newtonsoft.Json;

namespace AsyncBundles;

/// <summary>The built-in resource that lists all bundles. The content builder writes it.</summary>
public sealed class AssetManifestFile
{
    public const string Name = "AssetManifestFile";

    public AssetsManifest? Manifest { get; init; }
}

/// <summary>What is delivered in bundles, where they are found and how they are downloaded.</summary>
public sealed class AssetsManifest
{
    public int NumberOfParallelDownloads { get; init; }

    /// <summary>Further attempts after a download has failed.</summary>
    public int RetryCount { get; init; }

    /// <summary>Seconds after each failed attempt.</summary>
    public float RetryDelay { get; init; }

    /// <summary>Seconds that one attempt may take.</summary>
    public int Timeout { get; init; }

    public Asset[] Assets { get; init; } = [];
    public Bundle[] Bundles { get; init; } = [];
    public AssetPathKey[] KeyPaths { get; init; } = [];
}

/// <summary>Something that can be asked for by its id; <c>Name</c> is its name inside its bundle.</summary>
public sealed record Asset(string Name, string Bundle, string Guid);

public sealed class Bundle
{
    public string Name { get; init; } = "";

    /// <summary>The version, as 32 hexadecimal digits.</summary>
    public string Hash { get; init; } = "";

    /// <summary>The bundles whose contents this one uses.</summary>
    public string[]? Dependencies { get; init; }

    /// <summary>Holds keys of <see cref="AssetsManifest.KeyPaths"/> until the client has replaced them.</summary>
    public string Uri { get; set; } = "";

    public long FileSize { get; init; }
    public UnloadType UnloadType { get; init; }

    /// <summary>Seconds that it stays loaded after its last user has released it.</summary>
    public float DelayToUnload { get; init; }

    [JsonIgnore]
    public Bundle[]? DependencyBundles { get; set; }

    /// <summary>Every bundle has this asset. Code that only wants to keep the bundle loaded asks for it.</summary>
    public static string AssetOf(string bundle) => $"Bundles/{bundle}";
}

public enum UnloadType
{
    /// <summary>The bundle stays until the reference is released; what was loaded from it goes with it.</summary>
    HoldWhileUsed = 0,

    /// <summary>The bundle stays until the asset is delivered; the asset stays after it.</summary>
    UnloadAfterResolve = 1,

    NeverUnload = 2,
}

/// <summary>A placeholder in the addresses of bundles.</summary>
public sealed record AssetPathKey(string Key, string? Value, AssetPathKeyType Type)
{
    /// <summary>Stands for the address of the game's server, which is known only when the game runs.</summary>
    public const string Host = "{Host}";
}

/// <summary>What a placeholder is replaced by: its own value, or one of the game's folders.</summary>
public enum AssetPathKeyType { Embed = 0, StreamingAssets = 1, DataPath = 2, PersistentDataPath = 3 }
