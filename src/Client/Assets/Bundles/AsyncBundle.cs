using Platform;

namespace AsyncBundles;

/// <summary>
/// A bundle with those who hold it. The first holder loads it and what it depends on; after the last one it unloads, at once or after its delay.
/// Holders are counted by object, not by call. A bundle that has failed is tried again only when all its holders have left.
/// </summary>
public sealed class AsyncBundle(
    Lifetime lifetime, ICoroutineProvider routines, AsyncBundleLoaderManager loaders, Bundle entry, IReadOnlyList<AsyncBundle> dependencies)
{
    readonly HashSet<object> refs = new(ReferenceEqualityComparer.Instance), keepInstances = new(ReferenceEqualityComparer.Instance);

    /// <summary>Fires when this bundle's own file has come, or has failed to.</summary>
    readonly Signal onLoaded = new(lifetime);

    Lifetime.Definition? load;
    AsyncBundleLoader? loader;

    public string Name => entry.Name;
    public string Path => entry.Uri;
    public UInt128 Version => AsyncAssetsCaching.VersionOf(entry.Hash);
    public IEnumerable<object> Refs => refs;
    public IReadOnlyList<AsyncBundle> Dependencies => dependencies;
    public ContentBundle? Bundle { get; private set; }
    public float Progress => loader?.Progress ?? 0;

    /// <summary>Whether the bundle and all that it depends on are loaded.</summary>
    public bool IsReady => Tree().All(bundle => bundle.Bundle != null);

    public bool IsError => Tree().Any(bundle => bundle.HasFailed);

    /// <summary>Whether its own file has not come.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Whether the assets that were loaded from the bundle are unloaded together with it.</summary>
    public bool UnloadInstances => keepInstances.Count == 0;

    /// <summary>Dependencies are queued first.</summary>
    public void Retain(object context)
    {
        if (!refs.Add(context))
            return;

        foreach (var dependency in dependencies)
            dependency.Retain(this);
        if (load == null)
            Load();
    }

    /// <summary>
    /// A new holder does not call the delay off: when it is over, the bundle unloads unless somebody holds it at that moment. A failure is forgotten
    /// at once, so that the next holder tries again.
    /// </summary>
    public void Release(object context)
    {
        if (!refs.Remove(context) || refs.Count > 0 || lifetime.IsTerminated)
            return;

        if (entry.DelayToUnload > 0 && !IsError)
            routines.StartCoroutine(UnloadLater(), lifetime);
        else
            UnloadUnlessHeld();
    }

    /// <summary>Runs the action once, when the bundle is ready or in error; at once when it is.</summary>
    public void ExecuteOnLoaded(Lifetime listening, Action action)
    {
        var waiting = listening.DefineNested();
        foreach (var bundle in Tree())
            bundle.onLoaded.Subscribe(waiting.Lifetime, Check);
        Check();

        void Check()
        {
            if (waiting.IsTerminated || !(IsReady || IsError))
                return;

            waiting.Terminate();
            action();
        }
    }

    /// <summary>While the lifetime lasts, what was loaded from this bundle and its dependencies outlives their unloading.</summary>
    public void KeepInstance(Lifetime keeping, object context)
    {
        foreach (var bundle in Tree())
            keeping.AddBracket(() => bundle.keepInstances.Add(context), () => bundle.keepInstances.Remove(context));
    }

    /// <summary>Lets a bundle that is ready use those that it depends on. False when one of them holds a text that can't be read.</summary>
    internal bool Link()
    {
        var used = Tree()[1..].ConvertAll(dependency => dependency.Bundle!);
        try
        {
            foreach (var dependency in Enumerable.Reverse(used))
                dependency.Link([]);
            Bundle!.Link(used);
            return true;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or FormatException)
        {
            AsyncBundleLoaderManager.LogError($"bundle {Name} can't be read: {e.Message}");
            DropFromCache();
            return false;
        }
    }

    /// <summary>A file may be damaged inside and still open. Kept in the cache, it would fail in the same way at every start.</summary>
    internal void DropFromCache()
    {
        foreach (var bundle in Tree())
            BundleCache.Remove(bundle.Path, bundle.Version);
    }

    /// <summary>This bundle and all that it depends on, each once.</summary>
    List<AsyncBundle> Tree()
    {
        List<AsyncBundle> all = [this];
        for (var i = 0; i < all.Count; i++)
            all.AddRange([.. all[i].Dependencies.Except(all)]);
        return all;
    }

    void Load()
    {
        load = lifetime.DefineNested(Name);
        var shared = loader = loaders.Get(entry.Uri, entry.Hash);
        load.Lifetime.AddAction(() =>
        {
            shared.Release(this, UnloadInstances);
            load = null;
            loader = null;
            Bundle = null;
            HasFailed = false;
        });
        shared.Retain(this);
        shared.ExecuteOnReady(load.Lifetime, () =>
        {
            Bundle = shared.Bundle;
            HasFailed = Bundle == null;
            onLoaded.Fire();
        });
    }

    IEnumerator<Wait> UnloadLater()
    {
        yield return Wait.Seconds(entry.DelayToUnload);
        UnloadUnlessHeld();
    }

    void UnloadUnlessHeld()
    {
        if (refs.Count > 0)
            return;

        load?.Terminate();
        foreach (var dependency in dependencies)
            dependency.Release(this);
    }
}
