namespace AsyncBundles;

/// <summary>Gives access to the assets in bundles. It begins with its first use and outlasts every restart of the game.</summary>
public static class AsyncAssets
{
    static AsyncAssetImpl? impl;

    /// <summary>The manifest is read and the cache is there.</summary>
    public static bool IsReady => Impl.IsReady;

    /// <summary>Every bundle that was ever asked for.</summary>
    public static IEnumerable<AsyncBundle> Bundles => Impl.BundleManager.Bundles;

    internal static AsyncAssetImpl Impl => impl ??= new AsyncAssetImpl();

    /// <summary>Loads an asset. Its bundle is held in the name of the context, or of the reference itself, until the reference is released.</summary>
    public static AsyncReference<T> Retain<T>(string guid, object? context = null) where T : class => Impl.Retain<T>(guid, context);

    public static void Release(AsyncReference reference) => reference.Dispose();

    public static void ExecuteOnReady(Lifetime lifetime, Action<IManifestProvider> listener) => Impl.ExecuteOnReady(lifetime, listener);

    /// <summary>For a new frame loop.</summary>
    internal static void Reset()
    {
        impl?.Dispose();
        impl = null;
    }
}
