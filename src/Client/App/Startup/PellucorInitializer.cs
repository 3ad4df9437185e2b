using PellucorSDK;
using Platform;

namespace Game;

/// <summary>Starts the maker's SDK, once for all runs. It is the first link of the start: everything that needs a server waits for it.</summary>
public sealed class PellucorInitializer : Controller
{
    readonly List<(Lifetime Lifetime, Action Action)> waiting = [];

    /// <summary>Runs the action when the SDK has started; at once when it has.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action)
    {
        if (Pellucor.IsInitialized)
            action();
        else
            waiting.Add((lifetime, action));
    }

    protected override void OnPreinitialize()
    {
        var isInitialized = Pellucor.IsInitialized;
        Log.Write(LogType.Log, $"{nameof(PellucorInitializer)}: Pellucor.IsInitialized = {isInitialized} ");
        if (isInitialized)
        {
            OnInitialized(true);
            return;
        }

        Pellucor.Initialize += OnInitialized;
        OrvellSettings.Instance.IsProduction = !Device.DebugBuild;
        Pellucor.InitSDK();
    }

    protected override void OnDispose() => Pellucor.Initialize -= OnInitialized;

    /// <summary>A failure changes nothing: a success may still follow.</summary>
    void OnInitialized(bool success)
    {
        if (!success)
        {
            Log.Write(LogType.Error, "PellucorInitializer: Pellucor.InitSDK failed");
            return;
        }

        Pellucor.Initialize -= OnInitialized;
        foreach (var (lifetime, action) in waiting.ToArray())
            if (!lifetime.IsTerminated)
                action();
        waiting.Clear();
        Log.Write(LogType.Log, "PellucorInitializer: Pellucor.InitSDK success");
    }
}
