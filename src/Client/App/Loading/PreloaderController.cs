using Platform;

namespace Game;

/// <summary>
/// Counts who asks for the loading screen. It hides a moment after the last request has ended, so that requests that follow one
/// another do not make it flicker.
/// </summary>
public sealed class PreloaderController : Controller, IPreloader
{
    const float HideDelayTime = 0.25f;

    [Inject] readonly ResourcesPath resourcesPath = null!;
    [Inject] readonly PrefabResourceManager prefabResourceManager = null!;
    [Inject] readonly TimerController timerController = null!;
    [Inject] readonly IInjector injector = null!;

    readonly HashSet<Lifetime> lifetimes = [];
    readonly HashSet<IProgressProvider> progressProviders = [];
    readonly HashSet<IProgressProvider> openedProviders = [];
    readonly List<Action> callbacks = []; // wait for the screen to be fully shown
    Signal<bool> onPreloaderChanged = null!;
    PreloaderViewComponent preloader = null!;
    int count;

    public ISignalSubsribe<bool> OnPreloaderChanged => onPreloaderChanged;
    public bool IsOpen => count > 0;
    public float Progress => progressProviders.Count == 0 ? 0 : progressProviders.Average(provider => provider.Progress);
    public string TextStatus { get; set; } = ScriptLocalization.Loading;
    public bool BundlesInProcess { get; set; }

    public void Open(Lifetime lifetime, IProgressProvider? provider = null)
    {
        if (lifetime.IsTerminated || !lifetimes.Add(lifetime)) return;

        lifetime.AddAction(() =>
        {
            lifetimes.Remove(lifetime);
            if (Closed(provider)) progressProviders.Clear();
        });
        if (provider != null) progressProviders.Add(provider);
        Opened(provider);
    }

    public void Open(Lifetime lifetime, Action onReady, IProgressProvider? provider = null)
    {
        if (lifetime.IsTerminated || !lifetimes.Add(lifetime)) return;

        lifetime.AddAction(() =>
        {
            lifetimes.Remove(lifetime);
            Closed(provider);
        });
        Opened(provider);
        if (preloader.IsReady)
        {
            onReady();
            return;
        }

        callbacks.Add(onReady);
        lifetime.AddAction(() => callbacks.Remove(onReady));
    }

    /// <summary>Runs the callback once the screen is open, or closed; at once when it is.</summary>
    public void ExecuteOnPreloaderStateChange(bool isOpen, Lifetime lifetime, Action? callback)
    {
        if (IsOpen == isOpen)
        {
            callback?.Invoke();
            return;
        }

        var waiting = lifetime.DefineNested();
        onPreloaderChanged.Subscribe(waiting.Lifetime, _ =>
        {
            waiting.Terminate();
            ExecuteOnPreloaderStateChange(isOpen, lifetime, callback);
        });
    }

    /// <summary>The names of those who keep the screen open.</summary>
    public string GetNames() => string.Concat(openedProviders.Select(provider => provider.Name + ","));

    protected override void OnPreinitialize() => onPreloaderChanged = new(Lifetime);

    protected override void OnInitialize()
    {
        preloader = prefabResourceManager.GetPrefab(resourcesPath.PreloaderPath).Instantiate<PreloaderViewComponent>();
        preloader.Object.Survive();
        injector.Inject(preloader);
        Lifetime.AddAction(() => Scene.Destroy(preloader.Object));
        preloader.SubscribeOnReady(Lifetime, () =>
        {
            foreach (var callback in callbacks.ToArray()) callback();
            callbacks.Clear();
        });
    }

    void Opened(IProgressProvider? provider)
    {
        if (provider == null || !openedProviders.Add(provider))
            Log.Write(LogType.Warning, $"PreloaderController.NeedToOpenHandler already have such provider {provider} or provider is null");

        // Still fully shown: its hiding was put off.
        if (count++ > 0 || preloader.IsReady) return;

        preloader.Show();
        onPreloaderChanged.Fire(true);
    }

    /// <summary>True when nobody asks for the screen any more.</summary>
    bool Closed(IProgressProvider? provider)
    {
        if (provider == null || !openedProviders.Remove(provider))
            Log.Write(LogType.Warning, $"PreloaderController.NeedToHideHandler no such provider {provider}");

        if (--count > 0) return false;

        if (!Lifetime.IsTerminated) timerController.Delay(Lifetime, HideDelayTime, () =>
        {
            if (count > 0) return;

            preloader.Hide();
            onPreloaderChanged.Fire(false);
        });
        return true;
    }
}
