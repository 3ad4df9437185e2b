using Platform;

namespace Game.UI;

/// <summary>A binder that also brings what the player does back into the view.</summary>
public abstract class ATwoWayBinder<T> : ABinder
{
    Func<T>? getter;
    Action<T>? setter;
    bool busy;

    /// <summary>Whether the view must let the value be written.</summary>
    protected virtual bool RequireSetter => true;

    public sealed override void Bind(bool init)
    {
        if (busy) return;

        busy = true;
        try
        {
            Show(getter!());
        }
        finally
        {
            busy = false;
        }
    }

    protected abstract void Show(T value);

    /// <summary>Listens to the control.</summary>
    protected abstract void Listen();

    protected override void Resolve()
    {
        Init(ref getter);
        Init(ref setter, RequireSetter);
    }

    protected override void OnWake()
    {
        base.OnWake();
        Listen();
    }

    /// <summary>The player has chosen a value. What the binder itself has set comes back here too and is left out.</summary>
    protected void Write(T value)
    {
        if (busy || setter == null) return;

        busy = true;
        try
        {
            setter(value);
        }
        finally
        {
            busy = false;
        }
    }
}

public sealed class ToggleBooleanBinder : ATwoWayBinder<bool>
{
    public Toggle? Toggle { get; init; }
    public bool Revert { get; init; }

    Toggle Control => Toggle ?? Object.Get<Toggle>()!;

    protected override void Show(bool value) => Control.On = value != Revert;
    protected override void Listen() => Control.Changed.Wire(on => Write(on != Revert));
}

public sealed class InputBinder : ATwoWayBinder<string>
{
    public TextField? Input { get; init; }

    /// <summary>Writes only when the player has finished.</summary>
    public bool OnEndEdit { get; init; }

    TextField Control => Input ?? Object.Get<TextField>()!;

    protected override void Show(string value) => Control.Text = value ?? "";
    protected override void Listen() => (OnEndEdit ? Control.Ended : Control.Changed).Wire(Write);
}

public sealed class SliderBinder : ATwoWayBinder<float>
{
    public Slider? Slider { get; init; }

    protected override bool RequireSetter => false;

    Slider Control => Slider ?? Object.Get<Slider>()!;

    protected override void Show(float value) => Control.Value = value;
    protected override void Listen() => Control.Changed.Wire(Write);
}

public sealed class SliderMaxValueBinder : ABinder<float>
{
    Slider? slider;

    public Slider? Slider { get => slider; init => slider = value; }

    protected override void Show(float value) => Own(ref slider).Maximum = value;
}

/// <summary>A slider with two positions.</summary>
public sealed class SliderBooleanBinder : ATwoWayBinder<bool>
{
    public Slider? Slider { get; init; }

    Slider Control => Slider ?? Object.Get<Slider>()!;

    protected override void Show(bool value) => Control.Value = value ? 1 : 0;
    protected override void Listen() => Control.Changed.Wire(value => Write(value > 0.5f));
}

public sealed class RangeSliderValue(float low, float high)
{
    public float HighValue = high;
    public float LowValue = low;
}

public sealed class RangeSliderBinder : ATwoWayBinder<RangeSliderValue>
{
    public RangeSlider? Slider { get; init; }

    protected override bool RequireSetter => false;

    RangeSlider Control => Slider ?? Object.Get<RangeSlider>()!;

    protected override void Show(RangeSliderValue value) => (Control.High, Control.Low) = (value.HighValue, value.LowValue);
    protected override void Listen() => Control.Changed.Wire(range => Write(new(range.Low, range.High)));
}
