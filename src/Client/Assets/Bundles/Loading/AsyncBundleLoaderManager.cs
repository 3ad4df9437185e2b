using Platform;

namespace AsyncBundles;

/// <summary>One shared loader for each address, and the queue that they all pass through.</summary>
public sealed class AsyncBundleLoaderManager(Lifetime lifetime, ICoroutineProvider routines)
{
    readonly Dictionary<string, AsyncBundleLoader> map = [];

    public AsyncBundleQueue Queue { get; } = new(lifetime, routines);

    public static void Log(string message) => Platform.Log.Write(LogType.Log, $"[ABL] {message}");
    public static void LogError(string message) => Platform.Log.Write(LogType.Error, $"[ABL] {message}");

    /// <summary>The hash counts from the loader's next load.</summary>
    public AsyncBundleLoader Get(string address, string hash)
    {
        if (!map.TryGetValue(address, out var loader))
            map[address] = loader = new AsyncBundleLoader(lifetime, address, Queue);
        loader.Hash = hash;
        return loader;
    }
}
