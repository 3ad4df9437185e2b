using PellucorSDK;
using Platform;

namespace Game;

/// <summary>Starts the maker's account service once the SDK is ready, and lends it the game's log.</summary>
public sealed class OrvellIdController : Controller, IOrvellIdInitializationListener, ILogger
{
    [Inject] readonly PellucorInitializer pellucorInitializer = null!;

    Signal onInitialized = null!, onInitializedFailed = null!;
    ReadySignal startEnded = null!;

    public ISignalSubsribe OnOVIInitialized => onInitialized;
    public ISignalSubsribe OnOVIInitializedFailed => onInitializedFailed;

    /// <summary>Runs the action when the service's start has ended, well or not; at once when it has.</summary>
    public void ExecuteOnOrvellIdInitialized(Lifetime lifetime, Action action) => startEnded.ExecuteOnReady(lifetime, action);

    public void OnInitialized(Account? account)
    {
        Log.Write(LogType.Log, $"Orvell SDK inited. Id: {account?.Id}, IsRegistered: {account?.IsRegistered}");
        onInitialized.Fire();
        startEnded.SetReady();
    }

    public void OnInitializationFailed(Account? account, string reason)
    {
        Log.Write(LogType.Error, $"OrvellID Initialization Failed: {reason}; Account {account}");
        onInitializedFailed.Fire();
        startEnded.SetReady();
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
        pellucorInitializer.ExecuteOnReady(Lifetime, () =>
        {
            if (OrvellId.IsInitialized) OnInitialized(OrvellId.CurrentAccount);
            else OrvellId.Init(this);
        });
    }

    protected override void OnDispose() => OrvellId.SetLogger(null);
}
