using AsyncBundles;
using Platform;

namespace Game;

/// <summary>Offered to authors: logs at every touch which loads wait or run, and the state of every bundle. Bind it to have it.</summary>
public sealed class AsyncBundleDebugController : Controller
{
    [Inject] readonly GlobalTouchController touches = null!;

    protected override void OnInitialize() => touches.OnDown.Subscribe(Lifetime, _ => LogAll());

    static void LogAll()
    {
        var queue = AsyncAssets.Impl.Loaders.Queue;
        Trace("LOADING");
        LogLoads("QUEUE", queue.Queue);
        LogLoads("LOADING", queue.Current);

        Trace("ASYNC BUNDLES");
        foreach (var bundle in AsyncAssets.Bundles)
        {
            var isLoading = queue.Current.Any(load => load.Loader.Path == bundle.Path);
            Trace($"\t-path:'{bundle.Path}', name:'{bundle.Name}', isReady:{bundle.IsReady}, isError:{bundle.IsError}");
            Trace($"\t\t--loader(progress:{bundle.Progress}, isLoaded:{bundle.Bundle != null}, isLoading:{isLoading}, isError:{bundle.HasFailed})");

            if (bundle.Dependencies is not { Count: > 0 } needed)
                continue;

            // What a bundle depends on is known from the manifest, so it is always resolved.
            var isReady = needed.All(other => other.IsReady);
            var isError = needed.Any(other => other.IsError);
            Trace($"\t\t--dependencies (count:{needed.Count} isResolved:True, isReady:{isReady}, isError:{isError})");
        }
    }

    static void LogLoads(string title, IEnumerable<AsyncBundleQueue.LoaderItem> loads)
    {
        Trace($"\t-{title}:");
        foreach (var load in loads)
            Trace($"\t\t--path:'{load.Loader.Path}', progress:'{load.Loader.Progress}'");
    }

    static void Trace(string text) => Log.Write(LogType.Log, text);
}
