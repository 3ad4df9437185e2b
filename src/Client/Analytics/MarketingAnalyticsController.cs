using Game.Net;
using Platform;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Analytics;

/// <summary>Hands on the milestones that the server's answers name, and tells the attribution service how long the last visit lasted.</summary>
public sealed class MarketingAnalyticsController : Controller
{
    const string SessionTimeKey = "SessionTime";

    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly Game game = null!;

    bool isPaused;

    /// <summary>Seconds from the last start or restart to the last time that the game went to the background, or was closed.</summary>
    static float GameSessionTime
    {
        get => Preferences.Plain.GetFloat(SessionTimeKey);
        set
        {
            Preferences.Plain.Set(SessionTimeKey, value);
            Preferences.Plain.Save();
        }
    }

    /// <summary>Sent without <see cref="AnalyticsContext"/>, so also before the sign-in.</summary>
    public void SendAppsFlyerEvent(AnalyticsEvent analyticsEvent, Dictionary<string, string>? data = null) => SendAppsFlyerEvent($"{analyticsEvent}", data);

    /// <inheritdoc cref="SendAppsFlyerEvent(AnalyticsEvent, Dictionary{string, string}?)"/>
    public void SendAppsFlyerEvent(string eventName, Dictionary<string, string>? data = null)
    {
        Log.Write(LogType.Log, $" #### AppsflyerAnalytics: LogSpecialEvent => {eventName}");
        AppsflyerAnalytics.SendRichEvent(eventName, data);
    }

    protected override void OnInitialize()
    {
        Watch<RegularOfferPurchaseResponse, RegularOfferGooglePurchaseRequest>(answer => answer.AnalyticsDelta);
        Watch<RegularOfferPurchaseResponse, RegularOfferApplePurchaseRequest>(answer => answer.AnalyticsDelta);
        Watch<SpecialOfferLotPurchaseResponse, SpecialOfferLotGooglePurchaseRequest>(answer => answer.AnalyticsDelta);
        Watch<SpecialOfferLotPurchaseResponse, SpecialOfferLotApplePurchaseRequest>(answer => answer.AnalyticsDelta);
        Watch<TriggerOfferPurchaseResponse, TriggerOfferGooglePurchaseRequest>(answer => answer.AnalyticsDelta);
        Watch<TriggerOfferPurchaseResponse, TriggerOfferApplePurchaseRequest>(answer => answer.AnalyticsDelta);
        Watch<AuthenticationResponse, GuestAuthenticationRequest>(answer => answer.AnalyticsDelta);
        Watch<BattleCompleteResponse, BattleCompleteRequest>(answer => answer.AnalyticsDelta);
        Watch<BattleCompleteResponse, BattleWithSnapshotCompleteRequest>(answer => answer.AnalyticsDelta);
        Watch<FinishTutorResponse, FinishTutorRequest>(answer => answer.AnalyticsDelta);
        Watch<AdApplyResponse, AdApplyRequest>(answer => answer.AnalyticsDelta);

        TrySendPreviousSessionAnalytic();
        events.OnPause.Subscribe(Lifetime, paused =>
        {
            isPaused = paused;
            if (isPaused)
                KeepSessionTime();
        });
        events.OnQuit.Subscribe(Lifetime, () =>
        {
            if (!isPaused)
                KeepSessionTime();
        });
    }

    void KeepSessionTime() => GameSessionTime = Clock.SinceStart - game.GameStartTime;

    void Watch<TResponse, TRequest>(Func<TResponse, AnalyticsDeltaDto?> deltaOf) => rpc.SubscribeOnResponse<TResponse, TRequest>(Lifetime, (answer, _) =>
    {
        foreach (var milestone in deltaOf(answer)?.Events ?? [])
            analytics.LogSpecialEvent(milestone);
    });

    void TrySendPreviousSessionAnalytic()
    {
        var seconds = GameSessionTime;
        if (seconds <= 0)
            return;

        GameSessionTime = 0;
        SendAppsFlyerEvent(AnalyticsEvent.SessionTime, new() { ["time"] = $"{(int)seconds}", ["af_success"] = "true" });
    }
}
