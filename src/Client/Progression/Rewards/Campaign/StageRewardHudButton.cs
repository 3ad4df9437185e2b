using Game.Analytics;
using Game.UI.Base.Controllers;
using Platform;

namespace Game.UI.Views;

public sealed class StageRewardHudButton : HudButton
{
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly UIOpenWindowsHandler windows = null!;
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

            // The player may have opened something else meanwhile.
            if (result.IsSuccess && !hostLifetime.IsTerminated && !windows.HasOpenWindows)
                uiConfig.StageRewardWindow.Open(new StageRewardWindowData());
        });
    }

    protected override void Watch(Lifetime lifetime) => campaign.OnCampaignChanged.Subscribe(hostLifetime = lifetime, UpdateView);

    protected override void Build(UiRect root) =>
        AddTile(root, "chest/legendary", () => ScriptLocalization.Hud_Rewards).WithBadge(() => ShowRewardsNotification);
}
