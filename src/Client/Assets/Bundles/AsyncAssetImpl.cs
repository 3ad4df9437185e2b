using Platform;

namespace AsyncBundles;

/// <summary>Reads the manifest, and then finds each asset's bundle, waits for it, loads the asset and lets go as the bundle's policy says.</summary>
sealed class AsyncAssetImpl : IDisposable
{
    readonly Lifetime.Definition definition = Lifetime.Define(Lifetime.Eternal, "AsyncAssets");
    readonly ReadySignal ready;
    IManifestProvider manifestProvider = null!;

    public AsyncAssetImpl()
    {
        // An object of its own, since a restart stops the routines of the game.
        var host = new SceneObject("CoroutineObject").Add<CoroutineObject>();
        host.Object.Survive();
        var routines = new CoroutineProvider(host);

        ready = new(Lifetime);
        Caching = new(Lifetime, routines);
        Loaders = new(Lifetime, routines);
        BundleManager = new(Lifetime, routines, Loaders);

        var file = Resources.BuiltIn.LoadLater<AssetManifestFile>(AssetManifestFile.Name);
        Lifetime.AddAction(file.Stop);
        file.Finished += () => Index(file.Result?.Manifest ?? MissingManifest());
    }

    public bool IsReady => ready.IsReady;
    public AsyncAssetsCaching Caching { get; }
    public AsyncBundleLoaderManager Loaders { get; }
    public AsyncBundleManager BundleManager { get; }

    Lifetime Lifetime => definition.Lifetime;

    public void ExecuteOnReady(Lifetime lifetime, Action<IManifestProvider> listener) => ready.ExecuteOnReady(lifetime, () => listener(manifestProvider));

    public AsyncReference<T> Retain<T>(string guid, object? context) where T : class
    {
        var reference = new AsyncReference<T>(Lifetime, context);
        ExecuteOnReady(reference.Lifetime, provider =>
        {
            // An earlier listener may have released the reference.
            if (reference.Lifetime.IsTerminated)
                return;

            if (!provider.TryGetByGuid(guid, out var path))
            {
                Log.Write(LogType.Error, $"AsyncAssets Path to guid:{guid} not found, with context:{context}");
                reference.Fail();
            }
            else if (path.Bundle == null)
                LoadBuiltIn(reference, path.Name);
            else
                HoldBundle(reference, path.Name, path.Bundle);
        });
        return reference;
    }

    public void Dispose() => definition.Terminate();

    static AssetsManifest MissingManifest()
    {
        Log.Write(LogType.Error, $"AsyncAssets: the resource \"{AssetManifestFile.Name}\" is missing; there are no bundles.");
        return new();
    }

    static void LoadBuiltIn<T>(AsyncReference<T> reference, string name) where T : class => Load<T>(reference, Resources.BuiltIn, name, asset =>
    {
        if (asset == null)
            reference.Fail();
        else
            reference.Resolve(asset);
    });

    static void Load<T>(AsyncReference reference, Assets from, string name, Action<T?> loaded) where T : class
    {
        var load = from.LoadLater<T>(name);
        reference.Lifetime.AddAction(load.Stop);
        load.Finished += () => loaded(load.Result);
    }

    void Index(AssetsManifest manifest)
    {
        Loaders.Queue.MaxThreads = manifest.NumberOfParallelDownloads;
        Loaders.Queue.Download = new(manifest.RetryCount, manifest.RetryDelay, manifest.Timeout);

        var settings = AssetProviderSettings.Create();
        var mainThread = SynchronizationContext.Current!;
        var work = BackgroundWork.Begin();
        new Thread(Build) { IsBackground = true, Name = "bundle index" }.Start();

        void Build()
        {
            IManifestProvider provider;
            try
            {
                provider = new AssetManifestProvider(manifest, settings);
            }
            catch (Exception e)
            {
                mainThread.Post(_ => Log.Exception(e), null);
                provider = new AssetManifestProvider(new(), settings);
            }

            mainThread.Post(_ => OnIndexed(provider), null);
            work.Dispose();
        }
    }

    void OnIndexed(IManifestProvider provider)
    {
        manifestProvider = provider;
        Caching.ExecuteOnReady(Lifetime, ready.SetReady);
    }

    void HoldBundle<T>(AsyncReference<T> reference, string name, Bundle entry) where T : class
    {
        var bundle = BundleManager.Get(entry);
        reference.ProgressSource = bundle;
        if (bundle.IsError)
        {
            reference.Fail();
            return;
        }

        bundle.Retain(reference.Context);
        reference.Lifetime.AddAction(() => bundle.Release(reference.Context));
        bundle.ExecuteOnLoaded(reference.Lifetime, () =>
        {
            if (bundle.IsReady && bundle.Link())
                Load<T>(reference, bundle.Bundle!, name, asset => Deliver(reference, asset, bundle, entry.UnloadType));
            else
                reference.Fail();
        });
    }

    /// <summary>An asset that a good bundle lacks is no failure: the reference resolves with none.</summary>
    void Deliver<T>(AsyncReference<T> reference, T? asset, AsyncBundle bundle, UnloadType policy) where T : class
    {
        if (asset == null)
            bundle.DropFromCache();
        else if (policy == UnloadType.NeverUnload)
            bundle.Retain(this);
        reference.Resolve(asset);
        if (policy != UnloadType.UnloadAfterResolve || asset == null || reference.Lifetime.IsTerminated)
            return;

        bundle.KeepInstance(reference.Lifetime, reference.Context);
        bundle.Release(reference.Context);
    }

    sealed class CoroutineObject : Component;
}
