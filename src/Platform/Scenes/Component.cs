namespace Platform;

/// <summary>Asks for a call in every frame.</summary>
public interface IUpdate { void Update(); }

/// <summary>Asks for a call in every frame, after updates, motions, routines and animation.</summary>
public interface ILateUpdate { void LateUpdate(); }

/// <summary>Asks for a call every 1/60 s of game time: several in one frame or none.</summary>
public interface IFixedStep { void FixedStep(); }

/// <summary>Takes part in the animation phase.</summary>
interface IAnimated { void Animate(); }

/// <summary>A part of a scene object. Its hooks do nothing by themselves; an exception in one is logged and stops nobody else.</summary>
public abstract class Component : PlatformObject
{
    bool enabled = true, woken, started;

    /// <summary>The object that it belongs to; set before any hook runs.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => Object.Transform;

    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            Refresh();
        }
    }

    public bool ActiveAndEnabled => enabled && !Gone && Object is { ActiveInScene: true };

    /// <summary>Between <see cref="OnEnabled"/> and <see cref="OnDisabled"/>.</summary>
    internal bool Running { get; private set; }

    /// <summary>The lists of frame phases that hold it, one bit each.</summary>
    internal int Phases;

    /// <summary>Its place on the list that <see cref="Registry"/> keeps of its kind.</summary>
    internal int Slot;

    /// <summary>Once, when the object is first active in the scene and all fields are set.</summary>
    protected virtual void OnWake() { }

    /// <summary>After waking, and whenever it becomes active and enabled again.</summary>
    protected virtual void OnEnabled() { }

    /// <summary>Once, before the first frame callback and the first drawing.</summary>
    protected virtual void OnStart() { }

    /// <summary>After every loss of activity, whatever the cause.</summary>
    protected virtual void OnDisabled() { }

    /// <summary>Called last of all, and only for components that have woken.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>Runs the steps up to their first wait and goes on from there frame by frame. Null, and nothing run, on an inactive object.</summary>
    public Routine? StartRoutine(IEnumerator<Wait> steps)
    {
        if (Gone || !Object.ActiveInScene)
            return null;

        var routine = new Routine(this, steps);
        routine.Begin();
        return routine;
    }

    public void StopRoutines() => Routine.StopAll(this);

    public override string ToString() => Object == null ? GetType().Name : $"{Object.Name} ({GetType().Name})";

    internal void Wake()
    {
        if (woken || Gone || !Object.ActiveInScene)
            return;

        woken = true;
        Call(static c => c.OnWake());
    }

    /// <summary>Enables or disables it when what it depends on has changed.</summary>
    internal void Refresh()
    {
        var runs = woken && ActiveAndEnabled;
        if (runs == Running)
            return;

        Running = runs;
        RunningChanged();
        if (!runs)
        {
            Call(static c => c.OnDisabled());
            return;
        }

        FrameLoop.Enlist(this);
        if (!started)
            Scene.AwaitStart(this);
        Call(static c => c.OnEnabled());
    }

    /// <summary>For the platform's own kinds: <see cref="Running"/> has changed.</summary>
    internal virtual void RunningChanged() { }

    internal void Start()
    {
        if (started || !Running)
            return;

        started = true;
        Call(static c => c.OnStart());
    }

    internal override void Release()
    {
        Refresh();
        if (!woken)
            return;

        // It may be let go twice: by itself, and with an object above it.
        woken = false;
        Call(static c => c.OnDestroyed());
    }

    void Call(Action<Component> hook) => Guard.Run(hook, this, this);
}
