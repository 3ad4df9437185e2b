using Game.Analytics;
using Platform;

namespace Game.UI.Views;

/// <summary>Its caption counts down to the next gift.</summary>
public sealed class OnlineRewardsHudButton : HudButton
{
    [Inject] readonly UserOnlineTimeRewardController rewards = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public bool HaveUnclaimedOnlineRewards => rewards.HaveUnclaimedRewards;
    public bool ShowOnlineRewardsTimer => rewards.TimeToNextReward > 0 && !HaveUnclaimedOnlineRewards;
    public string OnlineRewardsTimer => rewards.TimeToNextRewardStr;

    public override void OnButtonClick()
    {
        uiConfig.TimeProgressPupup.Open();
        Report(AnalyticsButtonKind.TimeRewardBtn);
    }

    protected override void Watch(Lifetime lifetime) => rewards.OnRewardStateChanged.Subscribe(lifetime, UpdateView);

    protected override void Build(UiRect root)
    {
        AddTile(root, "menu/gift", () => ShowOnlineRewardsTimer ? OnlineRewardsTimer : ScriptLocalization.Hud_Gifts)
            .WithBadge(() => HaveUnclaimedOnlineRewards);
        ((UiRect)root.Children[^1]).EverySecond();
    }
}
