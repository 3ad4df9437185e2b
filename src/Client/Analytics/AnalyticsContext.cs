using System.Globalization;
using Game.Tutorials;
using Kalvo.Engine.Utils;
using PellucorSDK;
using Platform;
using Shared.Types.Enums;

namespace Game.Analytics;

/// <summary>
/// Hands the reports to the providers. It outlasts restarts. Reports that come before the first sign-in of the process are lost; only special
/// events wait for it.
/// </summary>
public sealed class AnalyticsContext : Controller
{
    [Inject] readonly Game game = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;
    [Inject] readonly ServerAuthorizationModel model = null!;

    readonly List<AnalyticsEvent> analyticsEventCache = [];
    readonly HashSet<Enum> sentSteps = [];
    Signal onInitialized = null!;

    /// <summary>The providers, in the order in which they are told.</summary>
    public List<IAnalytics> Analytics { get; } = [new PellucorAnalytics(), new AppsflyerAnalytics(), new FacebookAnalytics(), new BugsnagAnalytics()];

    public bool IsInited { get; private set; }

    /// <summary>Fires after each sign-in.</summary>
    public ISignalSubsribe OnInitialized => onInitialized;

    public void ExecuteOnReady(Lifetime lifetime, Action action)
    {
        if (IsInited)
            action();
        else
            onInitialized.Subscribe(lifetime, action);
    }

    /// <summary>Sends an event to the maker's back end, the only provider that takes named events. This is what nearly every reporter calls.</summary>
    public void LogBackEndEvent(string eventName, Dictionary<string, object?>? data) => LogEventOnly(eventName, data, typeof(PellucorAnalytics));

    public void LogEventOnly(string eventName, Dictionary<string, object?>? data, params Type[] only)
    {
        if (!IsInited)
            return;

        Tell(provider => provider.LogEvent(eventName, data), provider => only.Contains(provider.GetType()));
        Echo($"AnalyticsContext: Event => {eventName}\n{string.Concat((data ?? []).Select(entry => $"{entry.Key} = {entry.Value} \n"))}");
    }

    public void LogEvent(string eventName, Dictionary<string, object?>? data, params Type[] exclude)
    {
        if (IsInited)
            Tell(provider => provider.LogEvent(eventName, data), provider => !exclude.Contains(provider.GetType()));
    }

    /// <summary>Once for each installation.</summary>
    public void LogEventOnce(string eventName, Dictionary<string, object?>? data)
    {
        if (IsFirstTime(eventName))
            LogEvent(eventName, data);
    }

    /// <inheritdoc cref="LogEventOnce"/>
    public void LogEventOnlyOnce(string eventName, Dictionary<string, object?>? data, params Type[] only)
    {
        if (IsFirstTime(eventName))
            LogEventOnly(eventName, data, only);
    }

    public void LogPayment(Purchase purchase, double priceInUSD, string analyticsPackName)
    {
        if (IsInited)
            Tell(provider => provider.LogPayment(purchase, priceInUSD, analyticsPackName));
    }

    /// <summary>A milestone, for the services of attribution and of the social network.</summary>
    public void LogSpecialEvent(AnalyticsEvent analyticsEvent)
    {
        Echo($" #### AnalyticsContext: Try log event => {analyticsEvent}");
        if (!IsInited)
        {
            Echo($" #### AnalyticsContext: send event to cache => {analyticsEvent}");
            analyticsEventCache.Add(analyticsEvent);
            return;
        }

        Echo($"AnalyticsContext: SpecialEvent => {analyticsEvent}");
        Tell(provider => provider.LogSpecialEvent(analyticsEvent), provider => provider is AppsflyerAnalytics or FacebookAnalytics && provider.IsActive);
    }

    public void SendProductMovement(ProductMovementInfo info)
    {
        if (!IsInited)
            return;

        Tell(_ => Pellucor.ProductMovement(info), provider => provider is PellucorAnalytics && provider.IsActive);
        Echo($"AnalyticsContext: Event => ProductMovementInfo {info}");
    }

    /// <summary>Each step goes out once in a process; one that comes before the first sign-in is lost.</summary>
    public void LogTutorial(TutorialStep step)
    {
        if (LogStep(step, PL_LogTutorial) && step == TutorialStep.end_tutorial)
            LogSpecialEvent(AnalyticsEvent.TutorialComplete);
    }

    /// <inheritdoc cref="LogTutorial(TutorialStep)"/>
    public void LogTutorial(BundleStep step) => LogStep(step, PL_LogTechnicalTutorial);

    public void PL_LogTutorial(int stepId, string stepName) => LogNumberedStep("Tutorial", stepId, stepName);
    public void PL_LogTechnicalTutorial(int stepId, string stepName) => LogNumberedStep("technical_tutorial", stepId, stepName);
    public void PL_LogEventPushNotificationStatus(Dictionary<string, object?> data) => LogBackEndEvent("PushNotificationStatus", data);
    public void PL_LogEventTriggerOffer(Dictionary<string, object?> data) => LogBackEndEvent("TriggerOffer", data);
    public void PL_LogEventBankPurchase(Dictionary<string, object?> data) => LogBackEndEvent("BankPurchase", data);
    public void PL_LogEventBankOpen(Dictionary<string, object?> data) => LogBackEndEvent("BankOpen", data);
    public void PL_LogEventClanAction(Dictionary<string, object?> data) => LogBackEndEvent("ClanAction", data);

    /// <summary>All in whole seconds.</summary>
    public void PL_LogEventTotalLoadingTime(int total, int preload, int load) =>
        LogBackEndEvent("LoadingTime", new() { ["TotalLoadingTime"] = total, ["PreloadTime"] = preload, ["LoadTime"] = load });

    public void PL_LogEventStepLoadingTime(TimeTracker.Data step, int number) => LogBackEndEvent(
        "StepLoadingTime", new() { ["StepId"] = number, ["StepName"] = step.Id, ["StepTime"] = step.Duration, ["StepStartTime"] = step.StartTime });

    public void OnApplicationQuit() => Tell(provider => provider.OnApplicationQuit());

    protected override void OnPreinitialize() => onInitialized = new(Lifetime);

    protected override void OnInitialize()
    {
        if (authorization.Authorized)
            InitAnalyticsContext();
        authorization.OnAuthorized.Subscribe(Lifetime, isAuthorized =>
        {
            if (isAuthorized)
                InitAnalyticsContext();
        });
        model.UserAnalyticsId.SubscribeOnChange(Lifetime, id => OnUserIdChanged(id.Current));
        game.Resolve<Events>()!.OnQuit.Subscribe(Lifetime, OnApplicationQuit);
    }

    static string? TextOf(long userId) => userId == 0 ? null : userId.ToString(CultureInfo.InvariantCulture);

    void InitAnalyticsContext()
    {
        if (!game.AnalyticsInited)
        {
            var id = TextOf(model.UserAnalyticsId.Current);
            Tell(provider => provider.Init(id));
            Tell(provider => provider.SetUserId(id));
            game.AnalyticsInited = true;
        }

        IsInited = true;
        onInitialized.Fire();
        analyticsEventCache.ForEach(LogSpecialEvent);
        analyticsEventCache.Clear();
    }

    void OnUserIdChanged(long userId)
    {
        if (TextOf(userId) is { } id)
            Tell(provider => provider.SetUserId(id));
        else
            Log.Write(LogType.Error, $"AnalyticsContext: try to change UserAnalyticsId to default value (0)! (current UserAnalyticsId = {userId})");
    }

    /// <summary>False for a step that was logged before.</summary>
    bool LogStep(Enum step, Action<int, string> send)
    {
        if (!sentSteps.Add(step))
            return false;

        Echo($"TUTORIAL {step}");
        if (EnumUtils.GetAttribute<TutorialAnalyticAttribute>(step) is { } number)
            send(number.Step, $"{step}");
        return true;
    }

    void LogNumberedStep(string eventName, int stepId, string stepName)
    {
        if (!IsInited)
            return;

        LogBackEndEvent(eventName, new() { ["step_id"] = stepId, ["step_name"] = stepName });
        Echo($"AnalyticsContext: Event => PL_Tutorial {stepId}:{stepName}");
    }

    bool IsFirstTime(string eventName)
    {
        if (!IsInited || Preferences.Plain.Has(eventName))
            return false;

        Preferences.Plain.Set(eventName, $"{eventName} has been triggered already");
        Preferences.Plain.Save();
        return true;
    }

    /// <summary>If a provider fails, the providers after it don't get the report, but the game goes on.</summary>
    void Tell(Action<IAnalytics> action, Predicate<IAnalytics>? filter = null)
    {
        try
        {
            Analytics.FindAll(filter ?? (_ => true)).ForEach(action);
        }
        catch (Exception e)
        {
            Log.Write(LogType.Error, $"Analytics error: {e}");
        }
    }

    void Echo(string text)
    {
        if (game.IsDebug)
            Log.Write(LogType.Log, text);
    }
}
