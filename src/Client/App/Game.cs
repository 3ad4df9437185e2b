using Game.Analytics;
using Platform;

namespace Game;

/// <summary>
/// The root of the application. It holds the scope in which all services live, keeps the first screen back until every loader is
/// done, then opens the player's scope, and can start all of it anew in place. The component itself and the server's clock
/// outlast a restart; other things that must outlast it are stored.
/// </summary>
public sealed class Game : Component, ICoroutineProvider, IControllersCollection
{
    const float BlackSeconds = 2;

    Lifetime.Definition definition = null!;
    KeepReference gate = null!;
    Injector injector = null!;
    Signal onReady = null!, onReadyToDisplay = null!;
    bool isRestarting;

    /// <summary>How scene components reach the services.</summary>
    public static Game Context { get; private set; } = null!;

    public static AudioController Audio => Context.Resolve<AudioController>()!;
    public static QualityController Quality => Context.Resolve<QualityController>()!;

    public static TimeWithOffset ServerTimeWithOffset { get; } = new();

    /// <summary>The device's time, cut to whole milliseconds.</summary>
    public static DateTime Now => ToDate(ToTime(Clock.Utc));

    public static DateTime Today => ToDate(ToTime(Clock.Utc.Date));
    public static DateTime ServerTime => ServerTimeWithOffset.Now;

    /// <summary>Real seconds from the start of the program to that of this run.</summary>
    public float GameStartTime { get; private set; }

    public GameIsDebug IsDebug { get; private set; } = null!;

    /// <summary>The loaders are done; from here until the next restart.</summary>
    public bool IsReady { get; private set; }

    /// <summary>The first screen may be shown. Stays true once it was.</summary>
    public bool IsReadyToDisplay { get; private set; }

    /// <summary>The first screen has been chosen.</summary>
    public bool IsMarkedAsReady { get; private set; }

    /// <summary>Set by the analytics once their providers have started; a restart leaves it.</summary>
    public bool AnalyticsInited { get; set; }

    /// <summary>One object for all runs; each run binds it anew.</summary>
    internal AnalyticsContext Analytics { get; } = new();

    public ISignalSubsribe OnReady => onReady;
    public ISignalSubsribe OnReadyToDisplay => onReadyToDisplay;

    /// <summary>The player's scope, while there is one.</summary>
    public UserContext? UserContext { get; private set; }

    /// <summary>The scope of this run.</summary>
    public Lifetime Lifetime => definition.Lifetime;

    public IInjector Injector => injector;

    public static long ToTime(DateTime moment) => moment.ToGameTime();
    public static long ToTime(TimeSpan span) => span.ToGameTime();
    public static DateTime ToDate(long gameTime) => gameTime.ToGameDateTime();
    public static DateTime ServerToLocalTime(DateTime moment) => ServerTimeWithOffset.FromServerTime(moment);
    public static DateTime LocalToServerTime(DateTime moment) => ServerTimeWithOffset.Eval(moment);
    public static void UpdateServerTime(DateTime moment) => ServerTimeWithOffset.SetSourceTime(moment);

    public T? Resolve<T>() => injector.Resolve<T>();

    /// <summary>Keeps the first screen back until <paramref name="lifetime"/> or the run ends.</summary>
    public void CaptureReady(Lifetime lifetime) => gate.Keep(lifetime);

    /// <summary>Runs the action once the first screen may be shown; at once when it may already.</summary>
    public void ExecuteOnReadyToDisplay(Lifetime lifetime, Action action)
    {
        if (IsReadyToDisplay)
            action();
        else
            onReadyToDisplay.Subscribe(lifetime, action);
    }

    public void MarkAsReady() => IsMarkedAsReady = true;

    /// <summary>Ends everything and starts it anew, behind a black screen. Does nothing while that is under way.</summary>
    public void Restart()
    {
        if (!isRestarting)
            RestartGameInCoroutine();
    }

    /// <summary>Restarts even if a restart is under way.</summary>
    public void RestartGameInCoroutine() => StartRoutine(RestartSteps());

    /// <summary>Ends the scope of this run with all motions, and unloads what nobody uses any more.</summary>
    public void Unload()
    {
        definition.Terminate();
        Motions.KillAll();
        Resources.UnloadUnused();
    }

    public Routine? StartCoroutine(IEnumerator<Wait> enumerator) => definition.IsTerminated ? null : StartCoroutine(enumerator, Lifetime);

    public Routine? StartCoroutine(IEnumerator<Wait> enumerator, Lifetime lifetime) =>
        new CoroutineProvider(this).StartCoroutine(enumerator, lifetime);

    public void StopCoroutine(Routine routine) => routine.Stop();

    /// <summary>Runs the action in the first frame in which the condition holds.</summary>
    public void ExecuteCoroutineWith(Func<bool> condition, Action action)
    {
        StartCoroutine(Steps());

        IEnumerator<Wait> Steps()
        {
            while (!condition())
                yield return Wait.Frame;
            action();
        }
    }

    public IEnumerable<Binding> Bindings() => ApplicationBindings.Of(this);

    protected override void OnWake()
    {
        if (!Device.DebugBuild && Preferences.Plain.GetInt(DebugModeSwitcher.FilterIsOffKey) == 0)
            Log.Allow(LogType.Exception);
        Init();
    }

    protected override void OnDestroyed() => definition.Terminate();

    /// <summary>Begins a run. When no loader holds the gate, it opens at the end of this call.</summary>
    void Init()
    {
        if (TimeTracker.IsSessionStarted)
            TimeTracker.Stop(TimeTracker.TrackId.LoadGameScene);
        else
            TimeTracker.StartSession();
        TimeTracker.Start(TimeTracker.TrackId.Init);

        GameStartTime = Clock.SinceStart;
        definition = Lifetime.Define(Lifetime.Eternal, nameof(Game));
        Lifetime.AddAction(() =>
        {
            TimeTracker.StopSession();

            // The gate may have opened after the restart began.
            IsReady = false;
            UserContext = null;
        });

        Context = this;
        Object.Survive();
        Screen.KeepAwake = true;
        IsDebug = new GameIsDebug(Lifetime, defaultValue: false) { Current = SettingsHelper.DebugTools };
        Services.OffersFaults = SettingsHelper.DebugTools;
        injector = new Injector();
        injector.ToValue<ICoroutineProvider>(this);
        onReady = new Signal(Lifetime);
        onReadyToDisplay = new Signal(Lifetime);

        var loadingScreen = Lifetime.DefineNested("loading screen");
        gate = new KeepReference(Lifetime);
        gate.AddAction(() => OpenGate(loadingScreen));
        var initialising = Lifetime.DefineNested("initialising");
        gate.Keep(initialising.Lifetime);

        TimeTracker.Start(TimeTracker.TrackId.GameControllerInitialzer);
        ControllersInitializer.Initialize(this, injector);
        TimeTracker.Stop(TimeTracker.TrackId.GameControllerInitialzer);

        AskForPrivacyAgreement();
        Resolve<IPreloader>()!.Open(loadingScreen.Lifetime, Resolve<RootPreloaderProvider>());
        initialising.Terminate();
        TimeTracker.Stop(TimeTracker.TrackId.Init);
    }

    void AskForPrivacyAgreement()
    {
        var asking = Lifetime.DefineNested("privacy policy");
        gate.Keep(asking.Lifetime);
        var privacy = Resolve<PrivacyPolicyController>()!;
        privacy.OnAgree.Subscribe(Lifetime, asking.Terminate);
        privacy.ShowPrivatePolicy(Lifetime);
    }

    /// <summary>Nothing holds the first screen back any more. When the run ends, its holds end too, and nothing is to be opened.</summary>
    void OpenGate(Lifetime.Definition loadingScreen)
    {
        if (Lifetime.IsTerminated)
            return;

        TimeTracker.Start(TimeTracker.TrackId.MainMenuOpened);
        var user = new UserContext(this, injector);
        UserContext = user;
        injector.ToValue(user);
        IsReady = true;
        onReady.Fire();
        UserContext.Initializer.Initialize(user);
        user.ExecuteOnReady(loadingScreen.Lifetime, () =>
        {
            loadingScreen.Terminate();
            IsReadyToDisplay = true;
            onReadyToDisplay.Fire();
        });
    }

    IEnumerator<Wait> RestartSteps()
    {
        IsReady = false;
        isRestarting = true;
        BlackScreenComponent.Show(BlackSeconds);
        Log.Write(LogType.Warning, $"{GetType().FullName} Restarting Begin");

        yield return Wait.RealSeconds(0.5f);

        // A part that fails at its end must not keep the next run from beginning.
        Guard.Run(definition.Terminate);
        yield return Wait.RealSeconds(0.1f);
        Motions.KillAll(complete: true);
        yield return Wait.RealSeconds(0.5f);
        yield return Wait.For(Resources.UnloadUnused());
        yield return Wait.RealSeconds(0.1f);

        for (var server = OwnServer.Starting(); server.MoveNext();)
            yield return server.Current;

        isRestarting = false;
        Log.Write(LogType.Warning, $"{GetType().FullName} Restarting End");

        // Two restarts that overlap must not leave two runs.
        Guard.Run(definition.Terminate);
        Init();
    }
}
