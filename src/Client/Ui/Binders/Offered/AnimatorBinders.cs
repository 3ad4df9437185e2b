using Platform;

namespace Game.UI;

/// <summary>Offered to templates: sets a flag of an animator.</summary>
public sealed class AnimationBooleanParameterBinder : AElementBinder<Animator, bool>
{
    public string ParameterName { get; init; } = "";

    protected override void Show(bool value) => Element.Set(ParameterName, value);
}

/// <summary>Offered to templates: fires an animator's triggers for a member of an enumeration.</summary>
public sealed class AnimationEnumBinder : AElementBinder<Animator, Enum>
{
    public (string EnumVal, string TriggerName)[] StateObjects { get; init; } = [];

    protected override void Show(Enum value)
    {
        foreach (var trigger in StateObjects.For(value))
            Element.Trigger(trigger);
    }
}

/// <summary>
/// Offered to templates: sets a flag of an animator, or fires a trigger when the value is true, as soon as the animator is ready. Of several values until
/// then only the last one counts.
/// </summary>
public sealed class AnimatorBinder : AElementBinder<Animator, bool>
{
    Routine? waiting;

    public string VariableName { get; init; } = "";
    public bool IsBoolean { get; init; }

    /// <summary>For triggers: fires when the value is false.</summary>
    public bool IsInverse { get; init; }

    protected override void Show(bool value)
    {
        if (VariableName == "" || (!IsBoolean && value == IsInverse))
            return;

        waiting?.Stop();
        waiting = StartRoutine(ApplyWhenReady());
    }

    protected override void OnDisabled()
    {
        waiting?.Stop();
        base.OnDisabled();
    }

    IEnumerator<Wait> ApplyWhenReady()
    {
        while (!Element.IsReady)
            yield return Wait.Frame;

        if (IsBoolean)
            Element.Set(VariableName, Value);
        else
            Element.Trigger(VariableName);
    }
}
