using AsyncBundles;
using Game.Net;
using Platform;

namespace Game;

/// <summary>
/// Downloads every bundle that the cache lacks before the first screen, so that nothing has to wait for the network later. It begins when the
/// player has agreed, the server answers and the comic is under way. After a failure it holds the first screen back, behind a popup.
/// </summary>
public sealed class AssetsBundleCachingController : Controller
{
    /// <summary>The loading bar shows the mean progress of its providers. A download adds this many of them, so that it counts for more.</summary>
    const int ExtraShares = 10;

    const int BytesPerMegabyte = 1_000_000;
    const float ConnectionWaitSeconds = 5;

    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly Game game = null!;
    [Inject] readonly ServicePopupController popups = null!;
    [Inject] readonly StorageFreeSpaceController freeSpace = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly PrivacyPolicyController privacyPolicy = null!;
    [Inject] readonly ComicsBundleLoadingController comics = null!;

    readonly List<AsyncBundleLoader> loaders = [];
    ReadySignal ready = null!;
    Signal onProgressChanged = null!;
    Lifetime.Definition capture = null!;
    bool isComplete;
    int totalLoaders;
    long targetMegabytes;

    /// <summary>Fires after each bundle, and at the end.</summary>
    public ISignalSubsribe OnProgressChanged => onProgressChanged;

    /// <summary>Nothing had to be downloaded.</summary>
    public bool UsedCachedAssets => isComplete && totalLoaders == 0;

    /// <summary>Runs the action when all bundles are on the device; at once when they are.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action) => ready.ExecuteOnReady(lifetime, action);

    /// <summary>Each bundle counts the same, whatever its size.</summary>
    public float GetProgress() =>
        isComplete ? 1
        : totalLoaders == 0 ? 0
        : (totalLoaders - loaders.Count + loaders.Sum(loader => loader.Progress)) / totalLoaders;

    public string GetTextStatus() =>
        $"{ScriptLocalization.help_00} {MathF.Round(GetProgress() * targetMegabytes, 1)}{ScriptLocalization.mb}/{targetMegabytes}{ScriptLocalization.mb}";

    /// <summary>Lists what must be downloaded, and gives its bytes.</summary>
    public static long GetSizeForDownload(IManifestProvider provider, List<Bundle> missing)
    {
        missing.AddRange(provider.Manifest.Bundles.Where(bundle => AsyncBundleUtils.IsWWW(bundle.Uri) && !AsyncAssetsCaching.IsCached(bundle)));
        var size = missing.Sum(bundle => bundle.FileSize);
        Log.Write(LogType.Warning, $"############## {nameof(AssetsBundleCachingController)} : SizeForDownload = {size}");
        return size;
    }

    protected override void OnPreinitialize()
    {
        ready = new(Lifetime);
        onProgressChanged = new(Lifetime);
        capture = Lifetime.DefineNested(nameof(AssetsBundleCachingController));
        game.CaptureReady(capture.Lifetime);
    }

    protected override void OnInitialize()
    {
        preloader.Open(capture.Lifetime, new ProgressProviderFunc(nameof(AssetsBundleCachingController), GetProgress));
        if (!AsyncAssets.Impl.Caching.Prepare())
            popups.ShowCannotWritePopup();
        else
            privacyPolicy.ExecuteOnReady(Lifetime, () => popups.CheckConnection(WaitForComic));
    }

    static void Trace(string text) => Log.Write(LogType.Log, $"{nameof(AssetsBundleCachingController)}: {text}");

    void WaitForComic()
    {
        Trace("Wait for start showing comics");
        comics.ExecuteOnComicsReady(Lifetime, () =>
        {
            Trace("Comics showing, loading bundles");
            AsyncAssets.ExecuteOnReady(capture.Lifetime, ReadyToLoad);
        });
    }

    void ReadyToLoad(IManifestProvider provider)
    {
        Trace("AsyncAssets is ready");
        List<Bundle> missing = [];
        var size = GetSizeForDownload(provider, missing);
        if (missing.Count == 0)
        {
            Trace("all bundle is ready, complete");
            Complete();
            return;
        }

        Trace($"AsyncAssets need to load:{size} bytes, create preloader providers");
        for (var i = 0; i < ExtraShares; i++)
            preloader.Open(capture.Lifetime.DefineNested().Lifetime, new ProgressProviderFunc($"{nameof(AssetsBundleCachingController)}:{i}", GetProgress));

        targetMegabytes = size / BytesPerMegabyte;
        CheckConnection(() => CheckStorage(() => StartLoad(missing)));
    }

    void CheckConnection(Action next)
    {
        Trace("check network connection");
        if (rpc.Connected)
        {
            next();
            return;
        }

        var waiting = Lifetime.DefineNested("connection");
        timers.Delay(waiting.Lifetime, ConnectionWaitSeconds, () => Decide(Fail));
        rpc.OnNetworkStateChanged.Subscribe(waiting.Lifetime, state =>
        {
            if (state == NetworkState.Ok)
                Decide(next);
        });

        void Decide(Action outcome)
        {
            waiting.Terminate();
            outcome();
        }
    }

    void CheckStorage(Action next)
    {
        var required = (int)targetMegabytes * 2;
        var checking = Lifetime.DefineNested("storage");
        freeSpace.OnEnough.Subscribe(checking.Lifetime, () =>
        {
            Trace("storage success");
            checking.Terminate();
            next();
        });
        freeSpace.OnQuit.Subscribe(checking.Lifetime, () =>
        {
            Trace($"storage fail, not available size: {required} MB");
            FrameLoop.Quit();
        });
        freeSpace.CheckFreeSpace(required);
    }

    void StartLoad(List<Bundle> bundles)
    {
        Trace($"need to load {bundles.Count} bundles");
        TimeTracker.Start(TimeTracker.TrackId.LoadingBundles);
        loaders.AddRange(bundles.Select(bundle => AsyncAssets.Impl.Loaders.Get(bundle.Uri, bundle.Hash)).Distinct());
        totalLoaders = loaders.Count;

        var pass = capture.Lifetime.DefineNested("download");
        pass.Lifetime.AddAction(() => loaders.ForEach(loader => loader.Release(this, unloadLoadedObjects: true)));
        loaders.ForEach(loader => loader.Retain(this));
        ShowProgress();
        foreach (var loader in loaders.ToArray())
            loader.ExecuteOnReady(pass.Lifetime, () => OnLoaded(loader, pass));
    }

    void OnLoaded(AsyncBundleLoader loader, Lifetime.Definition pass)
    {
        if (pass.IsTerminated || !loaders.Contains(loader))
            return;
        if (loader.Bundle == null)
        {
            Trace($"bundle not loaded: {loader.Path}, go to fail");
            pass.Terminate();
            Fail();
            return;
        }

        loader.Release(this, unloadLoadedObjects: true);
        loaders.Remove(loader);
        Trace($"bundle loaded, remaining:{loaders.Count} bundles, path:{loader.Path}");
        if (loaders.Count > 0)
        {
            ShowProgress();
            return;
        }

        TimeTracker.Stop(TimeTracker.TrackId.LoadingBundles);
        Complete();
    }

    void ShowProgress()
    {
        preloader.TextStatus = GetTextStatus();
        preloader.BundlesInProcess = true;
        onProgressChanged.Fire();
    }

    void Complete()
    {
        Trace("is complete and ready");
        isComplete = true;
        preloader.TextStatus = ScriptLocalization.Loading;
        preloader.BundlesInProcess = false;
        onProgressChanged.Fire();
        ready.SetReady();
        capture.Terminate();
    }

    void Fail()
    {
        Trace("fail network, show network popup error");
        popups.ShowNoInternetPopup();
    }
}
