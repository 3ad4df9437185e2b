using Game.UI;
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
        if (overlay.Live() == null) overlay = prefabResourceManager.GetPrefab(resourcesPath.AdsPreloaderPath).Instantiate<AdsPreloaderViewComponent>();
        action();
    }
}

public sealed class AdsPreloaderViewComponent : Component, IUpdate
{
    float timeout;
    Action? onHideByTimeout;

    public SceneObject Overlay { get; init; } = null!;
    public bool IsVisible { get; private set; }

    public static SceneObject Build()
    {
        var screen = UiTemplate.Screen("AdsPreloader", CanvasLayers.Service);
        var overlay = screen.AddShade().Rect;
        overlay.AddSpinner(190);
        screen.Object.Add(new AdsPreloaderViewComponent { Overlay = overlay.Object });
        return screen.Object;
    }

    public void Show(float timeout, Action? onHideByTimeout)
    {
        (this.timeout, this.onHideByTimeout) = (timeout, onHideByTimeout);
        Overlay.Active = IsVisible = true;
    }

    public void Hide() => Overlay.Active = IsVisible = false;

    public void Update()
    {
        if (!IsVisible || timeout <= 0 || (timeout -= Clock.FrameTime) > 0) return;

        Hide();
        onHideByTimeout?.Invoke();
    }

    protected override void OnWake() => Overlay.Active = IsVisible;
}
