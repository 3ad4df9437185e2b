using Platform;

namespace Game.UI;

/// <summary>
/// Shows a value in a control and writes the player's changes back. A control also reports changes that code has made, and a view
/// may announce the value that it was just given. Each kind of binder says which of these two echoes it ignores.
/// </summary>
public abstract class ATwoWayBinder<TControl, TValue>(ATwoWayBinder<TControl, TValue>.Echo ignored) : AElementBinder<TControl, TValue>
    where TControl : Component
{
    Action<TValue>? setter;
    bool isShowing, isWriting;

    public enum Echo { None, OfControl, OfView }

    /// <summary>Otherwise a member without a setter is only shown.</summary>
    protected virtual bool RequiresSetter => true;

    public override void Bind(bool init)
    {
        if (isWriting && ignored == Echo.OfView)
            return;

        isShowing = true;
        try
        {
            base.Bind(init);
        }
        finally
        {
            isShowing = false;
        }
    }

    /// <summary>Subscribes to the control for good: both live on the same template.</summary>
    protected abstract void Listen(Action<TValue> changed);

    protected override void Resolve()
    {
        base.Resolve();
        Init(ref setter, RequiresSetter);
        Listen(Write);
    }

    void Write(TValue value)
    {
        if (isShowing && ignored == Echo.OfControl)
            return;

        isWriting = true;
        try
        {
            Remember(value);
            setter?.Invoke(value);
        }
        finally
        {
            isWriting = false;
        }
    }
}

public sealed class ToggleBooleanBinder() : ATwoWayBinder<Toggle, bool>(Echo.None)
{
    /// <summary>The toggle shows the opposite of the value.</summary>
    public bool Revert { get; init; }

    protected override void Show(bool value) => Element.On = value != Revert;
    protected override void Listen(Action<bool> changed) => Element.Changed.Wire(on => changed(on != Revert));
}

public class InputBinder() : ATwoWayBinder<TextField, string?>(Echo.OfControl)
{
    /// <summary>Reports only finished edits, not every key.</summary>
    public bool OnEndEdit { get; init; }

    protected override void Show(string? value) => Element.Text = value ?? "";
    protected override void Listen(Action<string?> changed) => (OnEndEdit ? Element.Ended : Element.Changed).Wire(changed);
}

public class SliderBinder() : ATwoWayBinder<Slider, float>(Echo.OfView)
{
    protected override bool RequiresSetter => false;

    protected override void Show(float value) => Element.Value = value;
    protected override void Listen(Action<float> changed) => Element.Changed.Wire(changed);
}

public sealed record RangeSliderValue(float LowValue, float HighValue);

public sealed class RangeSliderBinder() : ATwoWayBinder<RangeSlider, RangeSliderValue>(Echo.OfView)
{
    protected override bool RequiresSetter => false;

    // Both at once: set one after the other, each handle would stop at the other's old place.
    protected override void Show(RangeSliderValue value) => Element.SetQuietly(value.LowValue, value.HighValue);
    protected override void Listen(Action<RangeSliderValue> changed) => Element.Changed.Wire(range => changed(new(range.Low, range.High)));
}

public sealed class SwitcherBinder() : ATwoWayBinder<UISwitcherBase, int>(Echo.OfControl)
{
    protected override void Show(int value) => Element.Id = value;
    protected override void Listen(Action<int> changed) => Element.SubscribeOnValueChange(changed);
}

public sealed class SmartToggleGroupIndexBinder() : ATwoWayBinder<SmartToggleGroup, int>(Echo.OfView)
{
    protected override bool RequiresSetter => false;

    protected override void Show(int value) => Element.SetActiveToggle(value, sendCallback: false);
    protected override void Listen(Action<int> changed) => Element.onToggleSelected.Wire(changed);
}
