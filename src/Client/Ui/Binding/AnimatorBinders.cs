using Platform;

namespace Game.UI;

public sealed class AnimationBooleanParameterBinder : ABinder<bool>
{
    Animator? animator;

    public Animator? Animator { get => animator; init => animator = value; }
    public string ParameterName { get; init; } = "";

    protected override void Show(bool value) => Own(ref animator).Set(ParameterName, value);
}

/// <summary>A trigger for each member of an enumeration.</summary>
public sealed class AnimationEnumBinder : ABinder<Enum>
{
    Animator? animator;

    public Animator? Animator { get => animator; init => animator = value; }
    public (string EnumVal, string TriggerName)[] StateObjects { get; init; } = [];

    protected override void Show(Enum value)
    {
        foreach (var (name, trigger) in StateObjects)
            if (name == value.ToString()) Own(ref animator).Trigger(trigger);
    }
}

/// <summary>
/// Sets a flag of an animator, or fires a trigger when the value is true, as soon as the animator is ready; of several values
/// until then only the last one counts.
/// </summary>
public sealed class AnimatorBinder : ABinder
{
    Func<bool>? getter;
    Animator? animator;
    Routine? waiting;

    public Animator? Animator { get => animator; init => animator = value; }
    public string VariableName { get; init; } = "";
    public bool IsBoolean { get; init; }

    /// <summary>For triggers: fires when the value is false.</summary>
    public bool IsInverse { get; init; }

    public override void Bind(bool init)
    {
        if (!IsBoolean && getter!() == IsInverse) return;

        waiting?.Stop();
        waiting = StartRoutine(ApplyWhenReady(animator ??= Object.Get<Animator>()!));
    }

    protected override void Resolve() => Init(ref getter);

    protected override void OnDisabled()
    {
        waiting?.Stop();
        base.OnDisabled();
    }

    IEnumerator<Wait> ApplyWhenReady(Animator target)
    {
        while (!target.IsReady) yield return Wait.Frame;

        if (VariableName == "") yield break;
        if (IsBoolean) target.Set(VariableName, getter!());
        else target.Trigger(VariableName);
    }
}
