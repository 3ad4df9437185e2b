namespace Platform;

/// <summary>A state of an animator: a clip, and what follows when that is over.</summary>
public sealed class AnimatorState(string name, Clip? clip)
{
    public string Name { get; } = name;
    public Clip? Clip { get; } = clip;
    public bool Loops { get; init; } = clip?.Loops ?? false;

    /// <summary>The float parameter that says how fast it plays; while it was never set, 1 counts.</summary>
    public string? SpeedFrom { get; init; } = clip?.SpeedFrom;

    /// <summary>The state that follows; without one it stays at its end.</summary>
    public string? Next { get; init; }

    /// <summary>It plays once on top of the state that is there, which goes on.</summary>
    public bool IsOverlay { get; init; }

    public Action<Animator>? Entered { get; init; }
    public Action<Animator>? Left { get; init; }
}

/// <summary>A way from a state (or, without one, from any) to another, taken when its trigger is set and its condition holds.</summary>
public sealed record AnimatorTransition(string? From, string To, string? Trigger = null, Func<Animator, bool>? When = null);

/// <summary>The states of an animator and the ways between them; the first state is where it begins.</summary>
public sealed class AnimatorPlan
{
    readonly Dictionary<string, AnimatorState> byName;

    public AnimatorPlan(IEnumerable<AnimatorState> states, params IEnumerable<AnimatorTransition> transitions)
    {
        States = [.. states];
        Transitions = [.. transitions];
        if (States.Count == 0)
            throw new ArgumentException("An animator needs a state.");

        byName = States.ToDictionary(state => state.Name);
        var named = Transitions.SelectMany(transition => new[] { transition.From, transition.To }).Concat(States.Select(state => state.Next));
        var unknown = named.FirstOrDefault(name => name != null && !byName.ContainsKey(name));
        if (unknown != null)
            throw new ArgumentException($"There is no state \"{unknown}\" among {string.Join(", ", byName.Keys)}.");
    }

    public List<AnimatorState> States { get; }
    public List<AnimatorTransition> Transitions { get; }

    public AnimatorState? this[string name] => byName.GetValueOrDefault(name);

    /// <summary>
    /// A state and a trigger for each clip, named by what follows the last underscore of the clip's name and reachable from any state. What
    /// does not loop returns to "Idle"; "Death" stays.
    /// </summary>
    public static AnimatorPlan Of(IEnumerable<Clip> clips)
    {
        var named = clips.Select(clip => (Name: clip.Name[(clip.Name.LastIndexOf('_') + 1)..], Clip: clip)).OrderByDescending(c => c.Name == "Idle").ToList();
        var idle = named is [{ Name: "Idle" }, ..] ? "Idle" : null;
        return new(
            named.Select(c => new AnimatorState(c.Name, c.Clip) { Next = c.Clip.Loops || c.Name is "Idle" or "Death" ? null : idle }),
            named.Select(c => new AnimatorTransition(null, c.Name, c.Name)));
    }
}
