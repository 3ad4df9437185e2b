using Game.UI;
using Platform;

namespace Game;

/// <summary>A spinner over everything. It turns in real time, while its time-out counts game time.</summary>
public sealed class AdsPreloaderViewComponent : Component, IUpdate
{
    float timeout;
    Action? onHideByTimeout;

    public SceneObject Overlay { get; init; } = null!;
    public bool IsVisible { get; private set; }

    public static SceneObject Build()
    {
        var screen = UiTemplate.Screen("AdsPreloader", CanvasLayers.Service);
        screen.Object.Add(new AdsPreloaderViewComponent { Overlay = screen.AddWaiting().Object });
        return screen.Object;
    }

    public void Show(float timeout, Action? onHideByTimeout)
    {
        this.timeout = timeout;
        this.onHideByTimeout = onHideByTimeout;
        Overlay.Active = IsVisible = true;
    }

    public void Hide() => Overlay.Active = IsVisible = false;

    public void Update()
    {
        if (!IsVisible || timeout <= 0)
            return;

        timeout -= Clock.FrameTime;
        if (timeout > 0)
            return;

        Hide();
        onHideByTimeout?.Invoke();
    }

    protected override void OnWake() => Hide();
}
