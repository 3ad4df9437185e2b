using Game.Net;
using Game.UI.Base.Components;
using Platform;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;

namespace Game.UI.Views;

/// <summary>A gift for every day. One day is claimed by a tap on it, all that wait by the button.</summary>
public sealed class CalendarRewardWindow : UIView
{
    [Inject] readonly Game game = null!;
    [Inject] readonly CalendarRewardController calendar = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly EquipmentRewardController equipmentRewards = null!;
    [Inject] readonly CheatSettingModel cheats = null!;

    public string TitleCalendar => calendar.GetRewardsCalendarDescriptor() is { } row ? ScriptLocalization.Get(row.TitleKey ?? "") : "";
    public string DescriptionCalendar => calendar.GetRewardsCalendarDescriptor() is { } row ? ScriptLocalization.Get(row.DescriptionKey ?? "") : "";
    public bool ShowCheatButton => cheats.MenuCheatsEnabled && game.IsDebug;
    public bool ActivityGetRewardButton => rpc.Connected && calendar.HaveUnclaimedReward;

    List<RewardsCalendarDayDescriptor> Days => calendar.GetDays().FindAll(day => calendar.LootOf(day) != null);

    public void OnClickClaimReward() => Online(() => calendar.CalendarRewardClaimAll(OnClaimed));

    public void OnClickCheatSkipCalendarDay() => Online(() =>
        rpc.Rpc.Request(new CheatJumpToCalendarOrNextDayRequest { CalendarId = calendar.IdCurrentCalendar }).OnSuccess(_ => calendar.RequestCalendars()));

    public void OnClickCheatRefreshCalendar() => Online(() =>
        rpc.Rpc.Request(new CheatRefreshCalendarRequest { CalendarId = calendar.IdCurrentCalendar })
            .OnSuccess(answer => calendar.UpdateCalendars(answer.CalendarRewards)));

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => TitleCalendar, EButtonColor.Red, "menu/calendar");
        frame.Header.AddText(() => DescriptionCalendar, Theme.Label, Alignment.Left);
        var column = frame.Body.AddScrollColumn();
        column.AddGrid(4, CalendarRewardItem.Width, CalendarRewardItem.Height, 12, centresLastRow: true)
            .BindList(() => Days, (CalendarRewardItem cell, RewardsCalendarDayDescriptor day) => cell.Init(day, day == Days[^1], OnClaimed));

        var tools = column.AddButtonRow().ShowIf(() => ShowCheatButton);
        tools.AddButton(EButtonColor.Gray, () => "Skip a day", OnClickCheatSkipCalendarDay);
        tools.AddButton(EButtonColor.Gray, () => "Refresh", OnClickCheatRefreshCalendar);
        frame.Footer.AddButton(EButtonColor.Green, () => ScriptLocalization.Button_Claim, OnClickClaimReward).EnableIf(() => ActivityGetRewardButton);
    }

    protected override void OnOpen()
    {
        calendar.OnUpdateCalendars.Subscribe(Lifetime, RebindAll);
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, _ => RaisePropertyChanged(nameof(ActivityGetRewardButton)));
    }

    void OnClaimed()
    {
        UiSound.Play(AudioId.RewardItem);
        equipmentRewards.ShowReceived();
    }

    void Online(Action call)
    {
        if (rpc.Connected)
            call();
        else
            errors.ShowNotificationNoNetwork();
    }
}
