using PellucorSDK;
using Platform;

namespace Game;

/// <summary>
/// Starts the maker's account service once the SDK is ready, lends it the game's log, and keeps its overlay in the game's language. The game can be
/// played without the service: one that doesn't answer is asked again later.
/// </summary>
public sealed class OrvellIdController : Controller, IOrvellIdInitializationListener, ILogger
{
    const float RetrySeconds = 60;

    [Inject] readonly PellucorInitializer pellucorInitializer = null!;
    [Inject] readonly TimerController timers = null!;

    Signal onInitialized = null!, onInitializedFailed = null!;
    ReadySignal startEnded = null!;
    Lifetime.Definition? retry;

    public ISignalSubsribe OnOVIInitialized => onInitialized;
    public ISignalSubsribe OnOVIInitializedFailed => onInitializedFailed;

    /// <summary>Runs the action when the service's start has ended, well or not; at once when it has.</summary>
    public void ExecuteOnOrvellIdInitialized(Lifetime lifetime, Action action) => startEnded.ExecuteOnReady(lifetime, action);

    public void OnInitialized(Account? account)
    {
        Log.Write(LogType.Log, $"Orvell SDK inited. Id: {account?.Id}, IsRegistered: {account?.IsRegistered}");
        SetLanguage();
        onInitialized.Fire();
        startEnded.SetReady();
    }

    public void OnInitializationFailed(Account? account, string reason)
    {
        Log.Write(LogType.Error, $"OrvellID Initialization Failed: {reason}; Account {account}");
        onInitializedFailed.Fire();
        startEnded.SetReady();

        // The service outlives the game's runs, and may answer one that has ended.
        if (Lifetime.IsTerminated)
            return;

        retry?.Terminate();
        retry = Lifetime.DefineNested();
        timers.Delay(retry.Lifetime, RetrySeconds, Start);
    }

    /// <summary>One of the two signals fires when the start has ended.</summary>
    public void Start()
    {
        if (OrvellId.IsInitialized)
            OnInitialized(OrvellId.CurrentAccount);
        else
            OrvellId.Init(this);
    }

    public void SetLanguage()
    {
        Log.Write(LogType.Log, $"OrvellIdController: SetLanguage code => {Terms.Code}");
        if (OrvellId.SetLanguage(Terms.Code.Replace('-', '_')))
            return;

        Log.Write(LogType.Log, "OrvellIdController: Language is not available");
        OrvellId.SetLanguage(LocalizationManager.FALLBACK_LANGUAGE);
    }

    public void LogDebug(string message) => Log.Write(LogType.Log, $"OrvellId: {message}");
    public void LogError(string message) => Log.Write(LogType.Error, $"OrvellId Error: {message}");

    protected override void OnPreinitialize()
    {
        onInitialized = new(Lifetime);
        onInitializedFailed = new(Lifetime);
        startEnded = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        OrvellId.SetLogger(this);
        Terms.Changed += SetLanguage;
        pellucorInitializer.ExecuteOnReady(Lifetime, Start);
    }

    protected override void OnDispose()
    {
        Terms.Changed -= SetLanguage;
        OrvellId.SetLogger(null);
    }
}
