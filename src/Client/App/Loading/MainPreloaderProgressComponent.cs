using Platform;

namespace Game;

/// <summary>The bar of the start-up picture. It never goes back and fills at most half of its length in a second.</summary>
public sealed class MainPreloaderProgressComponent : Component, IUpdate
{
    const float LargestStep = 0.5f;

    IPreloader? preloader;
    float targetProgress;
    bool? lastBundlesState;

    public Bar ProgressBar { get; init; } = null!;
    public Label StatusText { get; init; } = null!;

    public void Update()
    {
        if (preloader == null)
            return;

        // With the last request its progress is gone too, and the bar would stop short of its end.
        targetProgress = preloader.IsOpen ? Math.Max(targetProgress, preloader.Progress) : 1;
        ProgressBar.Value = Math.Min(targetProgress, ProgressBar.Value + LargestStep * Clock.FrameTime);
        StatusText.Text = preloader.TextStatus;
        if (lastBundlesState == preloader.BundlesInProcess)
            return;

        // Numbers that change would make a centred line tremble.
        lastBundlesState = preloader.BundlesInProcess;
        StatusText.Alignment = preloader.BundlesInProcess ? Alignment.Left : Alignment.Centre;
    }

    protected override void OnWake() => preloader = Game.Context.Resolve<IPreloader>();
}
