using Game.Descriptions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Providers;
using Kalvo.Engine.Utils;
using Platform;

namespace Game;

/// <summary>
/// Reads the battle data that is built into the game, on a thread of its own, and binds it unless the server's has come first. A build whose data
/// can't be read does not start.
/// </summary>
public sealed class KalvoDescriptionsLoaderController : Controller
{
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly Game game = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly ResourcesPath paths = null!;
    [Inject] readonly ResourceManager resources = null!;
    [Inject] readonly ISynchronizationContext mainThread = null!;

    readonly ProgressProvider progress = new(nameof(KalvoDescriptionsLoaderController));
    readonly TaskCompletionSource<(BundleDescription Bundle, string Hash)> parsed = new();
    Lifetime.Definition loading = null!;
    byte[] bundleBytes = [], hashBytes = [];

    /// <summary>The built-in data once it is read, if it has this hash. Never ends when the data can't be read.</summary>
    public async Task<BundleDescription?> Find(string hash) => await parsed.Task is var builtIn && builtIn.Hash == hash ? builtIn.Bundle : null;

    protected override void OnInitialize()
    {
        loading = Lifetime.DefineNested("built-in battle data");
        game.CaptureReady(loading.Lifetime);
        preloader.Open(loading.Lifetime, progress);

        var files = new KeepReference(Lifetime);
        files.AddAction(StartParsing);
        var (bundle, hash) = (files.Keep(), files.Keep());
        Load(paths.BundleDescriptionsPath, bytes => bundleBytes = bytes, bundle);
        Load(paths.BundleHashDescriptionsPath, bytes => hashBytes = bytes, hash);
    }

    void Load(string path, Action<byte[]> listener, Lifetime.Definition hold)
    {
        Lifetime.AddDefinition(hold);
        var file = resources.Get<byte[]>(path);
        preloader.Open(hold.Lifetime, new ProgressProviderFunc(path, () => file.Progress));
        file.LoadAsync(hold.Lifetime, _ =>
        {
            if (file.Result is { } bytes)
                listener(bytes);
            else
                Log.Exception(PresetLoaderController.NotLoaded(typeof(byte[]), path));
            hold.Terminate();
        });
    }

    void StartParsing()
    {
        if (Lifetime.IsTerminated)
            return;

        TimeTracker.Start(TimeTracker.TrackId.ParseBundleDescriptions);
        var work = BackgroundWork.Begin();
        new Thread(() => Parse(work)) { IsBackground = true, Priority = ThreadPriority.AboveNormal, Name = "battle data" }.Start();
    }

    void Parse(BackgroundWork work)
    {
        using var _ = work;
        try
        {
            var bundle = Parser.ToBundleDescription(bundleBytes);
            progress.Progress = 0.33f;
            var hash = Parser.ToBundleHash(hashBytes);
            progress.Progress = 0.5f;
            TimeTracker.Start(TimeTracker.TrackId.InitDescriptionsProvider);
            var provider = new DescriptionsProvider(bundle.KalvoDescriptions);
            TimeTracker.Stop(TimeTracker.TrackId.InitDescriptionsProvider);
            mainThread.Post(state => Register(bundle, provider, hash), null);
        }
        catch (Exception e)
        {
            TimeTracker.Fail(TimeTracker.TrackId.ParseBundleDescriptions);
            mainThread.Post(state => Log.Exception(e), null);
        }
    }

    void Register(BundleDescription bundle, DescriptionsProvider provider, string hash)
    {
        if (Lifetime.IsTerminated)
            return;

        TimeTracker.Stop(TimeTracker.TrackId.ParseBundleDescriptions);
        if (injector.Resolve<GDDescriptions>() == null)
            BundleDescriptionLoader.Register(injector, bundle, provider, hash);
        progress.Progress = 1;
        loading.Terminate();
        parsed.SetResult((bundle, hash));
    }
}
