using Platform;

namespace Game;

/// <summary>The overlay while an advert loads.</summary>
public sealed class AdsPreloaderController : Controller
{
    [Inject] readonly ResourcesPath resourcesPath = null!;
    [Inject] readonly PrefabResourceManager prefabResourceManager = null!;

    AdsPreloaderViewComponent? overlay;

    /// <summary>Shows the overlay; after some seconds of game time it hides by itself and runs the action. 0 seconds are no limit.</summary>
    public void ShowPreloader(float timeout, Action? onHideByTimeout) => LoadPreloader(() => overlay!.Show(timeout, onHideByTimeout));

    public void HidePreloader() => overlay.Live()?.Hide();

    public void LoadPreloader(Action action)
    {
        if (overlay.Live() == null)
            overlay = prefabResourceManager.GetPrefab(resourcesPath.AdsPreloaderPath).Instantiate<AdsPreloaderViewComponent>();
        action();
    }
}
