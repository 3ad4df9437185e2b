namespace Game.Analytics;

public enum BundleStep
{
    [TutorialAnalytic(-45)] bandle_window = 0,
    [TutorialAnalytic(-46)] bandle_window_ok = 1,
    [TutorialAnalytic(-50)] bundle_loading_start = 2,
    [TutorialAnalytic(-51)] bundle_loading_10 = 3,
    [TutorialAnalytic(-52)] bundle_loading_20 = 4,
    [TutorialAnalytic(-53)] bundle_loading_30 = 5,
    [TutorialAnalytic(-54)] bundle_loading_40 = 6,
    [TutorialAnalytic(-55)] bundle_loading_50 = 7,
    [TutorialAnalytic(-56)] bundle_loading_60 = 8,
    [TutorialAnalytic(-57)] bundle_loading_70 = 9,
    [TutorialAnalytic(-58)] bundle_loading_80 = 10,
    [TutorialAnalytic(-59)] bundle_loading_90 = 11,
    [TutorialAnalytic(-60)] bundle_loading_100 = 12,
}

/// <summary>Reports each tenth of the download at the start; a start that downloads nothing reports nothing.</summary>
public sealed class BundleProgressAnalytics : Controller
{
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly AssetsBundleCachingController caching = null!;

    int lastTenth;

    protected override void OnInitialize() => caching.OnProgressChanged.Subscribe(Lifetime, () => SetProgress((int)(caching.GetProgress() * 100)));

    void SetProgress(int percent)
    {
        var (from, to) = (lastTenth, percent / 10);
        lastTenth = to;
        if (caching.UsedCachedAssets || from >= to)
            return;

        for (var tenth = from; tenth <= to; tenth++)
            analytics.LogTutorial(BundleStep.bundle_loading_start + tenth);
    }
}
