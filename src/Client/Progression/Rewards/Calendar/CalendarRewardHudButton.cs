using Game.Analytics;
using Platform;

namespace Game.UI.Views;

public sealed class CalendarRewardHudButton : HudButton
{
    [Inject] readonly CalendarRewardController calendar = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public bool ShowNotifCalendarReward => calendar.HaveUnclaimedReward;

    protected override bool IsShown => calendar.HaveActiveCalendarReward;

    public override void OnButtonClick()
    {
        uiConfig.CalendarRewardWindow.Open();
        Report(AnalyticsButtonKind.DailyRewardBtn);
    }

    protected override void Watch(Lifetime lifetime) => calendar.OnUpdateCalendars.Subscribe(lifetime, UpdateView);

    protected override void Build(UiRect root) =>
        AddTile(root, "menu/calendar", () => ScriptLocalization.Hud_Calendar).WithBadge(() => ShowNotifCalendarReward);
}
