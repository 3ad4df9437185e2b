using Platform;

namespace AsyncBundles;

public static class AsyncBundleUtils
{
    public static bool IsWWW(string address) =>
        address.StartsWith("http://", StringComparison.Ordinal) || address.StartsWith("https://", StringComparison.Ordinal);

    public static bool IsStreamingAssets(string address) => Path.IsPathRooted(address) || address.Contains(":/");
}

/// <summary>Runs loads in the order in which they were asked for, a few at a time.</summary>
public sealed class AsyncBundleQueue(Lifetime lifetime, ICoroutineProvider routines)
{
    readonly List<LoaderItem> waiting = [], current = [];

    public int MaxThreads { get; set => field = Math.Max(1, value); } = 1;

    /// <summary>Counts for loads that are queued from now on.</summary>
    public DownloadSettings Download { get; set; } = new(RetryCount: 0, RetryDelay: 0, Timeout: 10);

    public IReadOnlyList<LoaderItem> Current => current;
    public IReadOnlyList<LoaderItem> Queue => waiting;

    /// <param name="onReady">Runs when the load has ended, with or without a bundle, unless the item was unloaded before.</param>
    public LoaderItem Enqueue(string address, string hash, Action onReady)
    {
        var item = new LoaderItem(lifetime.DefineNested(address), LoaderFor(address, hash), onReady);
        item.Lifetime.AddAction(() =>
        {
            waiting.Remove(item);
            if (current.Remove(item) && !lifetime.IsTerminated)
                routines.StartCoroutine(ProcessNextFrame(), lifetime);
        });
        waiting.Add(item);
        ProcessNext();
        return item;
    }

    /// <summary>A plain name is a built-in resource, or else a file among the program's own.</summary>
    BundleSource LoaderFor(string address, string hash) =>
        AsyncBundleUtils.IsWWW(address) ? new AsyncWWWBundleLoader(address, hash, Download)
        : AsyncBundleUtils.IsStreamingAssets(address) ? new AsyncStreamingAssetBundleLoader(address)
        : new AsyncResourceBundleLoader(address) { Next = new AsyncStreamingAssetBundleLoader(address) };

    void ProcessNext()
    {
        while (current.Count < MaxThreads && waiting is [var item, ..])
        {
            waiting.RemoveAt(0);
            current.Add(item);
            routines.StartCoroutine(Run(item), item.Lifetime);
        }
    }

    IEnumerator<Wait> ProcessNextFrame()
    {
        yield return Wait.Frame;
        ProcessNext();
    }

    IEnumerator<Wait> Run(LoaderItem item)
    {
        foreach (var wait in item.Loader.Load())
            yield return wait;
        yield return Wait.Frame;

        current.Remove(item);
        if (item.Loader is { Bundle: null, Next: { } fallback })
        {
            item.Loader = fallback;
            waiting.Insert(0, item);
        }
        else
            item.Finish();

        ProcessNext();
    }

    public sealed class LoaderItem(Lifetime.Definition definition, BundleSource loader, Action onReady)
    {
        public BundleSource Loader { get; internal set; } = loader;
        public bool IsFinished { get; private set; }

        internal Lifetime Lifetime => definition.Lifetime;

        /// <summary>Takes it out of the queue, stops it, or unloads what it has loaded.</summary>
        public void Unload(bool loadedObjects)
        {
            definition.Terminate();
            Loader.Unload(loadedObjects);
        }

        internal void Finish()
        {
            IsFinished = true;
            onReady();
        }
    }
}
