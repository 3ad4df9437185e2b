using Game.Analytics;
using Game.Net;
using Game.UI.Views;
using Game.Utils.ExtensionMethods;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;

namespace Game;

/// <summary>The calendar opens by itself at most once in each of its days, which begin in the player's night.</summary>
public sealed class CalendarShowModel() : LastViewModel(daysTillShowAgain: 1)
{
    [Inject] readonly GameSettings settings = null!;

    protected override DateTime Today => (Clock.Utc.ToLocalTime() - settings.Constants.QuestsNewDayOffset).Date;
}

/// <summary>The calendar of daily gifts as the server last told it, without the days that were claimed since.</summary>
public sealed class CalendarRewardController : Controller
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly ConnectionStateWatcher connection = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly AnalyticsKeyValueProxyController analyticsValues = null!;
    [Inject] readonly EquipmentRewardController equipmentRewards = null!;
    [Inject] readonly CalendarShowModel showModel = null!;

    CalendarRewardDataDto? current;
    Signal onUpdateCalendars = null!;

    /// <summary>The days that are being claimed.</summary>
    readonly HashSet<int> claims = [];

    public ISignalSubsribe OnUpdateCalendars => onUpdateCalendars;

    public bool HaveActiveCalendarReward => current is { IsActive: true } || HaveUnclaimedReward;
    public bool HaveUnclaimedReward => GetUnclaimedDays().Count > 0;
    public int CurrentDayNumber => current?.CurrentDayNumber ?? 0;
    public int IdCurrentCalendar => current?.CalendarId ?? 0;
    public bool ShouldShowToday => showModel.ShouldShow;

    public List<int> GetUnclaimedDays() => current?.UnclaimedDays ?? [];

    public bool CanClaimReward(int day) => GetUnclaimedDays().Contains(day);

    public RewardsCalendarDescriptor? GetRewardsCalendarDescriptor() => settings.RewardsCalendars?.FirstOrDefault();

    /// <summary>The days that the settings describe, in their order.</summary>
    public List<RewardsCalendarDayDescriptor> GetDays() =>
        GetRewardsCalendarDescriptor() is { } calendar ? [.. (settingsCache.GetCalendarDayDescriptors(calendar.Group) ?? []).OrderBy(day => day.Day)] : [];

    public LootDescriptor? LootOf(RewardsCalendarDayDescriptor day) => settingsCache.GetLootByBundle(day.Reward)?.FirstOrDefault();

    public void SetCalendarShownToday() => showModel.MarkViewed();

    /// <summary>An empty list keeps the calendar that there is.</summary>
    public void UpdateCalendars(List<CalendarRewardDataDto>? calendars)
    {
        if (calendars is { Count: > 0 })
            current = calendars.Find(calendar => calendar.IsActive);
        onUpdateCalendars.Fire();
    }

    /// <summary>Asks the server how the calendars stand.</summary>
    public IAsyncResponse<CalendarRewardGetCalendarsResponse> RequestCalendars() =>
        rpc.RequestState(new CalendarRewardGetCalendarsRequest(), () => RequestCalendars()).OnSuccess(answer => UpdateCalendars(answer.CalendarRewards));

    public void CalendarRewardClaim(int dayNumber, bool firstUnclaimedDay, Action? onSuccess)
    {
        if (!HaveUnclaimedReward)
            return;

        var day = firstUnclaimedDay ? GetUnclaimedDays()[0] : dayNumber;
        if (claims.Add(day))
            Follow(rpc.Rpc.Request(new CalendarRewardClaimRequest { CalendarId = IdCurrentCalendar, DayNumber = day }), [day], onSuccess);
    }

    public void CalendarRewardClaimAll(Action? onSuccess)
    {
        List<int> unclaimed = [.. GetUnclaimedDays().Where(claims.Add)];
        if (unclaimed is [])
            return;

        var days = GetDays();
        var withItems = unclaimed.Where(number =>
            days.ElementAtOrDefault(number - 1) is { } day && LootOf(day)?.Type is { } type && (type.IsEquipment() || type == LootItemType.SpecificItem));
        analyticsValues.SaveValue(AnalyticsConstants.CLAIM_REWARD_CALENDAR_DAY, string.Join(',', withItems));
        Follow(rpc.Rpc.Request(new CalendarRewardClaimAllRequest { CalendarId = IdCurrentCalendar }), unclaimed, onSuccess);
    }

    protected override void OnPreinitialize() => onUpdateCalendars = new(Lifetime);

    /// <summary>A new day of the calendar begins with the new daily quests. The server may be away then, so its return is watched too.</summary>
    protected override void OnInitialize()
    {
        timers.OnTimerIsOver.Subscribe(Lifetime, (action, timer) =>
        {
            if (action == TimerAction.Finished && timer.TimerKind == TimerKind.DailyQuest)
                RequestCalendars();
        });
        connection.OnConnectionStateChanged.Subscribe(Lifetime, state =>
        {
            if (state == ConnectionState.Connected && current != null)
                RequestCalendars();
        });
    }

    void Follow<T>(IAsyncResponse<T> claim, List<int> days, Action? onSuccess) where T : InventoryUpdatedResponse => claim.Subscribe(result =>
    {
        claims.ExceptWith(days);

        // After a refusal too: the days may have been claimed on another device.
        RequestCalendars();
        if (!result.IsSuccess)
            return;

        current?.UnclaimedDays = [.. GetUnclaimedDays().Except(days)];
        onUpdateCalendars.Fire();
        equipmentRewards.SetEquipmentData(result.Result!.InventoryDelta);
        onSuccess?.Invoke();
    });
}
