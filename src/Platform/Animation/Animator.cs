namespace Platform;

/// <summary>
/// Plays the clips of a plan as triggers and parameters ask for. Disabling it brings back the first state and clears the triggers.
/// A trigger for a looping state that plays already changes nothing.
/// </summary>
public sealed class Animator : Component, IAnimated, IChecked
{
    readonly Dictionary<string, float> values = [];
    readonly HashSet<string> set = [];
    readonly Playhead head, overlay;
    AnimatorState? state;

    public Animator()
    {
        head = new Playhead(this, Tell);
        overlay = new Playhead(this, Tell);

        void Tell(ClipEvent said) => Object.Send(said.Method, said.Argument);
    }

    public AnimatorPlan? Plan
    {
        get => plan;
        set
        {
            plan = value;
            Clips = [.. value?.States.Where(s => s.Clip != null).Select(s => s.Clip!).Distinct() ?? []];
            Triggers = [.. value?.Transitions.Where(t => t.Trigger != null).Select(t => t.Trigger!).Distinct() ?? []];
            Restart();
        }
    }
    AnimatorPlan? plan;

    /// <summary>Whether the animator was evaluated since it was enabled.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Whether it runs on real time instead of the game's.</summary>
    public bool RealTime { get; set; }

    public float Speed { get; set; } = 1;

    public List<Clip> Clips { get; private set; } = [];

    /// <summary>The names of all triggers.</summary>
    public List<string> Triggers { get; private set; } = [];

    /// <summary>The name of the state that plays; "" before the first evaluation.</summary>
    public string State => state?.Name ?? "";

    public void Set(string name, bool value) => values[name] = value ? 1 : 0;

    public void Set(string name, int value) => values[name] = value;

    public void Set(string name, float value) => values[name] = value;

    public float GetFloat(string name) => values.GetValueOrDefault(name);

    public bool GetBool(string name) => GetFloat(name) != 0;

    /// <summary>Stays set until a transition uses it.</summary>
    public void Trigger(string name)
    {
        if (Triggers.Contains(name))
            set.Add(name);
    }

    public void ResetTrigger(string name) => set.Remove(name);

    public bool Has(string state) => plan?[state] != null;

    public bool Has(int state) => plan?.States.Exists(s => Hash(s.Name) == state) == true;

    /// <summary>Goes to a state at once and to its time 0.</summary>
    public void Play(string state)
    {
        if (plan?[state] is { } wanted)
            Enter(wanted);
        else
            Log.Write(LogType.Warning, $"The animator has no state \"{state}\".", this);
    }

    public void Play(int state)
    {
        if (plan?.States.Find(s => Hash(s.Name) == state) is { } wanted)
            Enter(wanted);
        else
            Log.Write(LogType.Warning, $"The animator has no state with the number {state}.", this);
    }

    /// <summary>A number that stands for a state's name; the same in every run.</summary>
    public static int Hash(string state)
    {
        var hash = 2166136261u;
        foreach (var letter in state)
            hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    /// <summary>Evaluates it now: takes the transitions that are due and moves on by the time.</summary>
    public void Advance(float seconds)
    {
        if (plan == null || Gone)
            return;

        IsReady = true;
        if (state == null)
            Enter(plan.States[0]);
        TakeTransitions();
        // A listener that hears of a change of state may switch the animator off.
        if (state is not { } now)
            return;

        var speed = now.SpeedFrom != null && values.TryGetValue(now.SpeedFrom, out var asked) ? asked : 1;
        if (head.Advance(seconds * speed) && state == now && now.Next != null)
            Enter(plan[now.Next]!);
        if (overlay.Advance(seconds))
            overlay.Start(null, loops: false);
    }

    /// <summary>Back to the first state and the pose that it begins with.</summary>
    public void ResetPose()
    {
        Restart();
        plan?.States[0].Clip?.Pose(Object, 0);
    }

    void IAnimated.Animate() => Advance((RealTime ? Clock.RealFrameTime : Clock.FrameTime) * Speed);

    void IChecked.Check()
    {
        foreach (var clip in Clips)
            foreach (var said in clip.Events)
                if (said.Method != "" && !Object.Components.Exists(c => Messages.Understands(c.GetType(), said.Method)))
                    throw new InvalidOperationException($"the clip \"{clip.Name}\" calls \"{said.Method}\", which no component of \"{Object.Name}\" has");
    }

    /// <summary>Enabling changes nothing: components that are enabled just before it may have set triggers already.</summary>
    internal override void RunningChanged()
    {
        if (!Running)
            Restart();
    }

    void Restart()
    {
        state = null;
        IsReady = false;
        set.Clear();
        head.Start(null, loops: false);
        overlay.Start(null, loops: false);
    }

    void TakeTransitions()
    {
        // At most as many steps as there are states, so that a ring of conditions that all hold comes to an end.
        for (var steps = 0; state != null && steps < plan!.States.Count; steps++)
        {
            if (DueTransition() is not { } taken)
                return;

            if (taken.Trigger != null)
                set.Remove(taken.Trigger);
            if (taken.To != state!.Name || !state.Loops)
                Enter(plan[taken.To]!);
        }
    }

    AnimatorTransition? DueTransition()
    {
        foreach (var transition in plan!.Transitions)
        {
            if (transition.From != null && transition.From != state!.Name)
                continue;
            if (transition.Trigger != null ? !set.Contains(transition.Trigger) : transition.To == state!.Name)
                continue;
            if (transition.When?.Invoke(this) != false)
                return transition;
        }

        return null;
    }

    void Enter(AnimatorState next)
    {
        if (next.IsOverlay)
        {
            overlay.Start(next.Clip, loops: false);
            return;
        }

        var left = state;
        state = next;
        head.Start(next.Clip, next.Loops);
        Guard.Raise(left?.Left, this);
        Guard.Raise(next.Entered, this);
    }
}
