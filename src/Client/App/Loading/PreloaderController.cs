using Game.Analytics;
using Platform;

namespace Game;

/// <summary>
/// Counts the requests for the loading screen. It hides a moment after the last request has ended, so that requests that follow one
/// another do not make it flicker.
/// </summary>
public sealed class PreloaderController : Controller, IPreloader
{
    const float HideDelayTime = 0.25f;

    [Inject] readonly ResourcesPath resourcesPath = null!;
    [Inject] readonly PrefabResourceManager prefabResourceManager = null!;
    [Inject] readonly TimerController timerController = null!;
    [Inject] readonly IInjector injector = null!;

    readonly HashSet<Lifetime> requests = [];
    readonly HashSet<IProgressProvider> progressProviders = [];
    readonly HashSet<IProgressProvider> openedProviders = [];
    readonly Queue<(Lifetime Request, Action OnReady)> waiting = [];
    Signal<bool> onPreloaderChanged = null!;
    PreloaderViewComponent preloader = null!;

    public ISignalSubsribe<bool> OnPreloaderChanged => onPreloaderChanged;
    public bool IsOpen => requests.Count > 0;
    public float Progress => progressProviders.Count == 0 ? 0 : progressProviders.Average(provider => provider.Progress);
    public string TextStatus { get; set; } = ScriptLocalization.Loading;
    public bool BundlesInProcess { get; set; }

    public void Open(Lifetime lifetime, IProgressProvider? provider = null)
    {
        if (!Admit(lifetime))
            return;

        lifetime.AddAction(() =>
        {
            Closed(lifetime, provider);
            if (!IsOpen)
                progressProviders.Clear();
        });
        if (provider != null)
            progressProviders.Add(provider);
        Opened(provider);
    }

    public void Open(Lifetime lifetime, Action onReady, IProgressProvider? provider = null)
    {
        if (!Admit(lifetime))
            return;

        lifetime.AddAction(() => Closed(lifetime, provider));
        Opened(provider);
        if (preloader.IsReady)
            onReady();
        else
            waiting.Enqueue((lifetime, onReady));
    }

    /// <summary>Runs the callback once the screen is open, or closed; at once when it is.</summary>
    public void ExecuteOnPreloaderStateChange(bool isOpen, Lifetime lifetime, Action? callback)
    {
        if (IsOpen == isOpen)
        {
            callback?.Invoke();
            return;
        }

        if (lifetime.IsTerminated)
            return;

        var untilChange = lifetime.DefineNested();
        onPreloaderChanged.Subscribe(untilChange.Lifetime, _ =>
        {
            if (untilChange.IsTerminated)
                return;

            untilChange.Terminate();
            ExecuteOnPreloaderStateChange(isOpen, lifetime, callback);
        });
    }

    /// <summary>The names of those who keep the screen open.</summary>
    public string GetNames() => string.Concat(openedProviders.Select(provider => provider.Name + ",").Order());

    protected override void OnPreinitialize() => onPreloaderChanged = new(Lifetime);

    protected override void OnInitialize()
    {
        preloader = prefabResourceManager.GetPrefab(resourcesPath.PreloaderPath).Instantiate<PreloaderViewComponent>();
        preloader.Object.Survive();
        injector.Inject(preloader);
        Lifetime.AddAction(() => Scene.Destroy(preloader.Object));
        preloader.SubscribeOnReady(Lifetime, RunWaiting);
        preloader.OnActiveMainPreloader.Subscribe(Lifetime, isShown => LoadingTimeComponent.Instance?.OnMainPreloader(isShown));
    }

    /// <summary>A lifetime counts for one request; one that has ended could never close it.</summary>
    bool Admit(Lifetime lifetime) => !lifetime.IsTerminated && !Lifetime.IsTerminated && requests.Add(lifetime);

    void Opened(IProgressProvider? provider)
    {
        if (provider != null && !openedProviders.Add(provider))
            Log.Write(LogType.Warning, $"PreloaderController.NeedToOpenHandler already have such provider {provider} or provider is null");

        // The screen is still fully shown while its hiding is put off.
        if (requests.Count > 1 || preloader.IsReady)
            return;

        preloader.Show();
        onPreloaderChanged.Fire(true);
    }

    void Closed(Lifetime lifetime, IProgressProvider? provider)
    {
        requests.Remove(lifetime);
        if (provider != null && !openedProviders.Remove(provider))
            Log.Write(LogType.Warning, $"PreloaderController.NeedToHideHandler no such provider {provider}");

        // Whenever the last request ends, another timer starts. Earlier timers are not cancelled.
        if (!IsOpen && !Lifetime.IsTerminated)
            timerController.Delay(Lifetime, HideDelayTime, HideUnlessOpen);
    }

    void HideUnlessOpen()
    {
        if (IsOpen)
            return;

        preloader.Hide();
        onPreloaderChanged.Fire(false);
    }

    void RunWaiting()
    {
        while (waiting.TryDequeue(out var next))
            if (!next.Request.IsTerminated)
                next.OnReady();
    }
}
