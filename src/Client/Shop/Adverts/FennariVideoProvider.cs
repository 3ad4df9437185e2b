using FennariSDK;

namespace Game.Shop;

/// <summary>The preferred service. It loads a video for each placement apart.</summary>
public sealed class FennariVideoProvider : RewardedVideoProvider
{
    public override string Name => "Fennari";
    public override int Priority => 1;

    public override void CacheVideo(string placementId)
    {
        var placements = placementId == RewardedVideoController.AnyPlacement ? Enum.GetNames<RewardedVideoPlacement>() : [placementId];
        foreach (var placement in placements)
            Fennari.CacheVideo(placement);
    }

    public override bool IsReadyVideo(string placementId) => Fennari.IsReadyVideo(placementId);

    public override void ShowVideo(RewardedVideoPlacement placement)
    {
        Note("ShowVideo");
        Fennari.ShowVideo(placement.ToString());
    }

    protected override void Start(Lifetime lifetime)
    {
        Fennari.Initialize(SettingsHelper.FennariKey);
        Fennari.VideoWindowDidClose += Hidden;
        Fennari.VideoWindowWillDisplay += Shown;
        Fennari.VideoReceiveReward += Rewarded;
        Fennari.VideoDidFailToLoad += FailedToLoad;
        Fennari.ReceiveMotivatedRewards += TakeMotivatedRewards;
        Fennari.FailedRequestMotivatedRewards += FailedMotivatedRewards;

        // The bridge outlasts a restart of the game.
        lifetime.AddAction(() =>
        {
            Fennari.VideoWindowDidClose -= Hidden;
            Fennari.VideoWindowWillDisplay -= Shown;
            Fennari.VideoReceiveReward -= Rewarded;
            Fennari.VideoDidFailToLoad -= FailedToLoad;
            Fennari.ReceiveMotivatedRewards -= TakeMotivatedRewards;
            Fennari.FailedRequestMotivatedRewards -= FailedMotivatedRewards;
        });
    }

    void FailedToLoad(string placement, AdError error) => Failed($"{placement} {error}");

    void FailedMotivatedRewards(AdError error) => Failed($"motivated rewards {error}");

    bool TakeMotivatedRewards(MotivatedRewardInfo[] rewards)
    {
        Rewarded(rewards.FirstOrDefault()?.RewardId ?? "reward");
        return true;
    }
}
