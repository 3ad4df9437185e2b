using Platform;

namespace AsyncBundles;

/// <summary>The one load of an address that all its holders share. The first queues it; after the last it is called off, or its bundle unloaded.</summary>
public sealed class AsyncBundleLoader(Lifetime lifetime, string path, AsyncBundleQueue queue)
{
    readonly HashSet<object> refs = new(ReferenceEqualityComparer.Instance);
    readonly Signal onReady = new(lifetime);
    AsyncBundleQueue.LoaderItem? item;
    bool doNotUnloadInstances;

    public string Path => path;
    public string Hash { get; set; } = "";
    public ContentBundle? Bundle => item is { IsFinished: true } ? item.Loader.Bundle : null;
    public float Progress => item?.Loader.Progress ?? 0;

    public void Retain(object holder)
    {
        if (!refs.Add(holder))
            AsyncBundleLoaderManager.Log("AsyncBundleLoader.Load: already retained");
        item ??= queue.Enqueue(path, Hash, onReady.Fire);
    }

    /// <summary>Once a holder has asked that loaded objects stay, they stay at every later unloading too.</summary>
    public void Release(object holder, bool unloadLoadedObjects)
    {
        doNotUnloadInstances |= !unloadLoadedObjects;
        refs.Remove(holder);
        if (refs.Count > 0)
            return;

        item?.Unload(!doNotUnloadInstances);
        item = null;
    }

    /// <summary>Runs the action when the load has ended, with or without a bundle; at once when it has.</summary>
    public void ExecuteOnReady(Lifetime listening, Action action)
    {
        if (item is { IsFinished: true })
            action();
        else
            onReady.Subscribe(listening, action);
    }
}
