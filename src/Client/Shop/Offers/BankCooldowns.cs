using Game.Net;
using Settings.Game;
using Shared.Protocol.Lobby;
using Shared.Types.Enums;

namespace Game.Shop;

/// <summary>
/// When each advert of the bank can be watched again. The server names the moment, and until then a timer of the advert's kind runs here.
/// </summary>
public sealed class BankCooldowns : Controller
{
    /// <summary>A timer ends this long after the moment that the server has named.</summary>
    public static readonly TimeSpan Delay = TimeSpan.FromSeconds(2);

    /// <summary>The server is asked this long after that moment, so that its answer is there before the timer runs out.</summary>
    static readonly TimeSpan ServerRequestDelay = TimeSpan.FromSeconds(1);

    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly BankCatalogue catalogue = null!;

    /// <summary>Fires for each kind whenever cooldowns have come, with whether the server allows it now.</summary>
    public Signal<AdAction, bool> OnAdvertChanged { get; private set; } = null!;

    /// <summary>Fires when the cooldown of the advert's chest may have changed.</summary>
    public Signal OnChestChanged { get; private set; } = null!;

    /// <summary>Fires when the cooldown of the advert that gives energy may have changed.</summary>
    public Signal OnEnergyChanged { get; private set; } = null!;

    /// <summary>The cooldown of the advert's chest, while one runs.</summary>
    public TimerInfo? ChestTimer => timers.GetTimerInfo(TimerKind.ChestAd).FirstOrDefault();

    /// <summary>There is a connection, and no cooldown runs on the device.</summary>
    public bool IsOver(AdAction action) => rpc.Connected && !timers.GetTimerInfo(action.ToTimerKind()).Any();

    /// <summary>Puts a timer for an end that the server has named in the place of those of its kind.</summary>
    public void ReplaceTimer(TimerKind kind, DateTime end, Action? askAgain)
    {
        var timer = new TimerInfo(kind, end + Delay);
        if (askAgain != null)
            timer.AddEvent(end + ServerRequestDelay, askAgain);
        timers.ClearAllTimers(kind);
        timers.AddTimer(timer);
    }

    public void AskForEnergy()
    {
        if (!rpc.Connected || catalogue.Energy.Find(offer => offer.Type == PaymentType.Ad) is not { } advertised)
            return;

        BugsnagHelper.LeaveBreadcrumb("[UserEnergy] Request");
        rpc.Rpc.Request(new AdOfferAvailabilityTimeDeltaRequest { OfferDescriptorId = advertised.Id }).Subscribe(result =>
        {
            BugsnagHelper.LeaveBreadcrumb($"[UserEnergy] IsSuccess: {result.IsSuccess}");
            if (result is not { IsSuccess: true, Result.Delta: var wait })
                return;

            if (wait != TimeSpan.Zero)
            {
                BugsnagHelper.LeaveBreadcrumb($"[UserEnergy] AddTimer: {wait}");
                ReplaceTimer(TimerKind.VideoForEnergy, Game.ServerTime + wait, askAgain: null);
            }

            BugsnagHelper.LeaveBreadcrumb("[UserEnergy] Fire Event");
            OnEnergyChanged.Fire();
            BugsnagHelper.LeaveBreadcrumb("[UserEnergy] Fire Event Done");
        });
    }

    public void AskForChest(Action? onFail = null)
    {
        if (catalogue.Chests.Find(offer => offer.Type == ChestType.Common) is not { } chest)
            return;

        rpc.Rpc.Request(new AdOfferAvailabilityTimeDeltaRequest { OfferDescriptorId = chest.Id }).Subscribe(result =>
        {
            if (result.Result is { } answer)
                TakeChestCooldown(answer.Delta);
            else
                onFail?.Invoke();
        });
    }

    /// <summary>After an advert has paid for the chest. When the server doesn't tell the new cooldown, that of the settings counts.</summary>
    public void RestartChest() => AskForChest(onFail: () =>
    {
        if (ChestTimer != null || settings.Ads.Find(row => row.AdAction == AdAction.OpenChest) is not { } advert)
            return;

        ReplaceTimer(TimerKind.ChestAd, Game.ServerTime + advert.RefreshPeriod, askAgain: null);
        OnChestChanged.Fire();
    });

    protected override void OnPreinitialize()
    {
        OnAdvertChanged = new(Lifetime);
        OnChestChanged = new(Lifetime);
        OnEnergyChanged = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        timers.OnTimerIsOver.Subscribe(Lifetime, (action, timer) =>
        {
            // A new day brings new adverts, also of the kinds that have no cooldown.
            if (action != TimerAction.Finished || !(timer.TimerKind == TimerKind.DailyQuest || timer.TimerKind.IsAdCooldown()))
                return;

            videos.UpdateAdsCounters();
            videos.UpdateAdsTime();
            if (timer.TimerKind == TimerKind.ChestAd)
                OnChestChanged.Fire();
        });
        videos.OnAdsTimeChange.Subscribe(Lifetime, CheckAvailableAds);
        CheckAvailableAds();
    }

    void TakeChestCooldown(TimeSpan wait)
    {
        if (wait != TimeSpan.Zero)
        {
            var end = Game.ServerTime + wait;
            if (ChestTimer is { } running)
                running.FinishTime = end;
            else
                timers.AddTimer(new TimerInfo(TimerKind.ChestAd, end));
        }

        OnChestChanged.Fire();
    }

    void CheckAvailableAds()
    {
        foreach (var action in AdActionEx.WithCooldown)
        {
            var isAvailable = videos.TemporaryAdIsAvailable(action);
            var wait = videos.GetTimeForAd(action);
            if (wait > TimeSpan.Zero)
                ReplaceTimer(action.ToTimerKind(), Game.ServerTime + wait, videos.UpdateAdsTime);
            else if (!isAvailable)
                timers.ClearAllTimers(action.ToTimerKind());

            videos.CacheVideo(action.ToRewardedVideoPlacement().ToString());
            OnAdvertChanged.Fire(action, isAvailable);
        }
    }
}
