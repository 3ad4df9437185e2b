using Platform;

namespace Game.UI;

/// <summary>Offered to templates: writes a slider's value into a label; wire <see cref="ShowSliderValue"/> to its change.</summary>
public sealed class SliderShowValue(Slider slider, Label textValue) : Component
{
    public void ShowSliderValue() => textValue.Text = $"{slider.Value}";
}

/// <summary>Offered to templates: writes both values of a range into labels; wire <see cref="ShowRangeSliderValue"/> to its change.</summary>
public sealed class RangeSliderShowValue(RangeSlider slider, Label textValueMin, Label textValueMax) : Component
{
    public void ShowRangeSliderValue()
    {
        textValueMin.Text = $"{slider.Low}";
        textValueMax.Text = $"{slider.High}";
    }

    protected override void OnStart() => ShowRangeSliderValue();
}
