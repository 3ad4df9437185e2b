using Platform;

namespace Game.UI;

/// <summary>Offered to templates: a field for a text with tags.</summary>
public sealed class InputBinderRichText : InputBinder;

/// <summary>Offered to templates: shows the value as the slider's maximum; what it writes back is the slider's value all the same.</summary>
public sealed class SliderMaxValueBinder : SliderBinder
{
    protected override void Show(float value) => Element.Maximum = value;
}

/// <summary>Offered to templates: a slider as a switch, whose upper half is true.</summary>
public sealed class SliderBooleanBinder() : ATwoWayBinder<Slider, bool>(Echo.None)
{
    protected override void Show(bool value) => Element.Value = value ? 1 : 0;
    protected override void Listen(Action<bool> changed) => Element.Changed.Wire(value => changed(value > 0.5f));
}
