using Game.Analytics;
using Platform;

namespace Game.UI.Views;

public sealed class StageRewardHudButton : HudButton
{
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    Lifetime hostLifetime = null!;
    bool isOpening;

    public bool ShowRewardsNotification => campaign.HaveUnclaimedRewards;

    public override void OnButtonClick()
    {
        if (isOpening)
            return;

        isOpening = true;
        Report(AnalyticsButtonKind.StoryRewardBtn);
        campaign.RequestCampaignReward().Subscribe(result =>
        {
            isOpening = false;
            if (result.IsSuccess && !hostLifetime.IsTerminated)
                uiConfig.StageRewardWindow.Open(new StageRewardWindowData());
        });
    }

    protected override void Watch(Lifetime lifetime) => campaign.OnCampaignChanged.Subscribe(hostLifetime = lifetime, UpdateView);

    protected override void Build(UiRect root) => AddTile(root, "chest/legendary", () => ScriptLocalization.Hud_Rewards).WithBadge(() => ShowRewardsNotification);
}
