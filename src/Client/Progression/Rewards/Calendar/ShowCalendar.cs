namespace Game.UI.Views;

public sealed class ShowCalendar : LobbyStep
{
    [Inject] readonly CalendarRewardController calendar = null!;

    protected override void Show()
    {
        if (!calendar.HaveUnclaimedReward || !calendar.ShouldShowToday)
            return;

        Queue.Insert(Views.CalendarRewardWindow);
        calendar.SetCalendarShownToday();
    }
}
