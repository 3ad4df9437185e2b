using AsyncBundles;
using Game.Worlds.ViewTemplates;

namespace Game;

/// <summary>
/// Loads the bundles that are never unloaded, as soon as they are on the device and before the first screen. They hold the chapters' figures and
/// rooms, which are small, and which the map, the lobby and every battle show.
/// </summary>
public sealed class ResidentBundlesController : Controller
{
    [Inject] readonly Game game = null!;
    [Inject] readonly AssetsBundleCachingController caching = null!;
    [Inject] readonly ServicePopupController popups = null!;

    Lifetime.Definition loading = null!;

    protected override void OnInitialize()
    {
        loading = Lifetime.DefineNested(nameof(ResidentBundlesController));
        game.CaptureReady(loading.Lifetime);
        caching.ExecuteOnReady(Lifetime, () => AsyncAssets.ExecuteOnReady(Lifetime, Load));
    }

    async void Load(IManifestProvider provider)
    {
        var texts = await Task.WhenAll(provider.Manifest.Bundles
            .Where(bundle => bundle.UnloadType == UnloadType.NeverUnload)
            .Select(bundle => AssetReference.ToBundle(bundle.Name).Load(loading.Lifetime, _ => { }).Task));
        if (Lifetime.IsTerminated)
            return;
        if (texts.Contains(null))
        {
            popups.ShowNoInternetPopup();
            return;
        }

        WorldResources.RegisterFigures();
        loading.Terminate();
    }
}
