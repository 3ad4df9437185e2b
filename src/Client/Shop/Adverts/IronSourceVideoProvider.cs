using Platform;

namespace Game.Shop;

/// <summary>The mediation service. It keeps one video loaded by itself, which serves every placement.</summary>
public sealed class IronSourceVideoProvider : RewardedVideoProvider
{
    [Inject] readonly Events events = null!;

    Adverts service = null!;

    public override string Name => "IronSource";
    public override int Priority => 2;

    public override void CacheVideo(string placementId) { }

    public override bool IsReadyVideo(string placementId) => service.IsReady(RewardedVideoController.AnyPlacement);

    public override void ShowVideo(RewardedVideoPlacement placement)
    {
        Note("showRewardedVideo");
        service.Show(placement.ToString());
    }

    protected override void Start(Lifetime lifetime)
    {
        service = new Adverts(Name);
        service.Shown += Shown;
        service.Hidden += Hidden;
        service.Rewarded += Rewarded;
        service.LoadFailed += Failed;
        service.Start(SettingsHelper.IronSourceKey);
        service.Cache(RewardedVideoController.AnyPlacement);
        events.OnPause.Subscribe(lifetime, service.SetPaused);
    }
}
