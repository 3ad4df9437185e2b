using System.Globalization;

namespace Platform;

/// <summary>
/// Runs the frames. Each goes through the same phases: clocks, input and posted actions; fixed steps; interface events; updates; motions;
/// routines; animation; late updates; settling (destroyed objects leave, then layout); routines waiting for the end of the frame, and
/// settling again for what they rebuilt; drawing.
/// </summary>
public static class FrameLoop
{
    static readonly PhaseList<IFixedStep> fixedSteps = new(0, static c => c.FixedStep());
    static readonly PhaseList<IUpdate> updates = new(1, static c => c.Update());
    static readonly PhaseList<IAnimated> animated = new(2, static c => c.Animate());
    static readonly PhaseList<ILateUpdate> lateUpdates = new(3, static c => c.LateUpdate());

    /// <summary>No frame takes so long: the machine has slept, or the system has held the program up, and the player was away.</summary>
    static readonly TimeSpan longestFrame = TimeSpan.FromSeconds(5);

    static MainThread mainThread = new();
    static SynchronizationContext? contextBefore;
    static CultureInfo cultureBefore = CultureInfo.CurrentCulture;
    static bool paused, quitting;

    /// <summary>Time since the last frame, or since the window was restored.</summary>
    static double missed;

    /// <summary>
    /// Minimised (true) and restored (false). No frames and no sound come between. Both also come, one right after the other, when the machine has slept.
    /// </summary>
    public static event Action<bool>? Paused;

    /// <summary>The window gained (true) or lost the focus. This pauses nothing.</summary>
    public static event Action<bool>? Focused;

    /// <summary>Whether what the player does now reaches the window.</summary>
    public static bool HasFocus { get; private set; } = true;

    public static event Action? Quitting;

    public static Host Host { get; private set; } = new();

    /// <summary>What the loop was started with.</summary>
    public static Options Options { get; private set; } = new();

    public static bool IsRunning { get; private set; }

    /// <summary>True from the first to the last phase of a frame.</summary>
    internal static bool InFrame { get; private set; }

    /// <summary>Begins anew: empty scene, clocks at zero, nothing registered.</summary>
    public static void Start(Options options, Host host)
    {
        if (IsRunning)
            Stop();

        Paused = null;
        Focused = null;
        Quitting = null;
        paused = false;
        quitting = false;
        HasFocus = true;
        missed = 0;
        InFrame = false;
        Host = host;
        Options = options;
        host.Resize(options.Width, options.Height);
        mainThread = new MainThread();
        contextBefore = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(mainThread);

        // Numbers and dates look alike all over the game; the system's region changes nothing.
        cultureBefore = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

        Log.Reset();
        Clock.Reset(options.Utc);
        GameplayRandom.Reset(options.Seed);
        Folders.Reset(options);
        Preferences.Reset();
        Terms.Reset(options.Language);
        Templates.Reset();
        Resources.Reset();
        BundleCache.Reset();
        NativeClass.Reset();
        Services.Reset();
        Notifications.Reset();
        Store.Reset();
        Adverts.Outcome = default;
        Dialogs.Reset();
        SystemWindow.Reset();
        Material.ResetGlobals();
        Routine.Reset();
        Motions.Reset();
        Sounds.Reset();
        Scene.Reset();
        InterfaceFrame.Reset();
        // The drawing library looks through all fonts of the system when it loads its first one, which would hold up the first text.
        Task.Run(() => FontBook.Inter(FontWeight.Medium));
        IsRunning = true;
        host.Opened(options);
    }

    /// <summary>Runs one frame that lasts the given time; all clocks follow it.</summary>
    public static void Step(double seconds)
    {
        Clock.Pass(seconds);
        missed += seconds;
        RunFrame();
    }

    /// <summary>Runs frames in real time until <see cref="Quit"/>.</summary>
    public static void Run()
    {
        Clock.FollowRealTime();
        var (last, lastUtc) = (Clock.Elapsed, Clock.Utc);
        while (IsRunning)
        {
            var (now, utc) = (Clock.Elapsed, Clock.Utc);
            missed += now - last;
            // On some systems only the device's time goes on in its sleep.
            if (utc - lastUtc > longestFrame && !paused)
            {
                SetPaused(true);
                SetPaused(false);
            }
            (last, lastUtc) = (now, utc);
            RunFrame();
            if (IsRunning)
                Host.WaitForNextFrame();
        }
    }

    /// <summary>Ends the loop after this frame; outside a frame at once.</summary>
    public static void Quit()
    {
        quitting = true;
        if (!InFrame && IsRunning)
            Stop();
    }

    /// <summary>Runs the action at the start of the next frame. From any thread; the order is kept.</summary>
    public static void Post(Action action) => mainThread.Post(action);

    /// <summary>Another thread has posted something since this frame began, such as an answer of the server.</summary>
    public static bool HasNews => mainThread.HasNews;

    /// <summary>Posts to this run of the loop, even after another one has begun: an action that comes so late never runs.</summary>
    internal static Action<Action> Poster => mainThread.Post;

    internal static void SetPaused(bool value)
    {
        if (paused == value)
            return;

        paused = value;
        Guard.Raise(Paused, value);
        if (value)
            Preferences.WriteAll();
        else
            missed = 0;
    }

    internal static void SetFocused(bool value)
    {
        HasFocus = value;
        Guard.Raise(Focused, value);
    }

    /// <summary>Puts a component that was just enabled on the lists of the phases that it asks for.</summary>
    internal static void Enlist(Component component)
    {
        if (component is IUpdate update)
            updates.Add(component, update);
        if (component is ILateUpdate late)
            lateUpdates.Add(component, late);
        if (component is IFixedStep step)
            fixedSteps.Add(component, step);
        if (component is IAnimated animation)
            animated.Add(component, animation);
    }

    static void RunFrame()
    {
        // A test has a context of its own, which waits at its end for all that a frame has begun, also for what only another frame could end.
        SynchronizationContext.SetSynchronizationContext(mainThread);

        if (paused)
        {
            Notifications.RunFrame(isMinimised: true);
            Host.ReadInput();
            return;
        }

        InFrame = true;
        Clock.BeginFrame(missed);
        missed = 0;
        Host.ReadInput();
        // The input may say that the window was just minimised.
        if (!paused)
            RunPhases();

        Preferences.WriteMarked();
        InFrame = false;
        if (quitting)
            Stop();
    }

    static void RunPhases()
    {
        mainThread.RunWaiting();
        Notifications.RunFrame();

        Scene.StartWaiting();
        while (Clock.TakeFixedStep())
        {
            fixedSteps.Run();
            Motions.RunFixed();
            Scene.StartWaiting();
        }

        InterfaceFrame.Events();
        Scene.StartWaiting();
        updates.Run();
        Scene.StartWaiting();
        Motions.RunFrame();
        Scene.StartWaiting();
        Routine.RunFrame();
        Scene.StartWaiting();
        animated.Run();
        Sounds.RunFrame();
        Scene.StartWaiting();
        lateUpdates.Run();
        Settle();
        Routine.RunEndOfFrame();
        Settle();
        Guard.Run(static host => host.Draw(), Host);
    }

    static void Settle()
    {
        Scene.StartWaiting();
        Scene.Settle();
        Scene.StartWaiting();
        InterfaceFrame.Settle();
        Scene.StartWaiting();
    }

    static void Stop()
    {
        Guard.Raise(Quitting);
        Scene.Reset();
        ContentBundle.CloseAll();
        Preferences.WriteAll();
        IsRunning = false;
        fixedSteps.Clear();
        updates.Clear();
        animated.Clear();
        lateUpdates.Clear();
        SynchronizationContext.SetSynchronizationContext(contextBefore);
        CultureInfo.CurrentCulture = cultureBefore;
        Host.Closed();
    }
}
