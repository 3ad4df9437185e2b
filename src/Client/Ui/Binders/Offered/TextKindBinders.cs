using Platform;

namespace Game.UI;

/// <summary>Offered to templates: for a text with tags. Every label reads them, unless it is told not to.</summary>
public sealed class RichTextBinder : TextBinder;

/// <summary>Offered to templates: the colour of a label.</summary>
public sealed class TextColorBinder : AElementBinder<Label, Colour>
{
    protected override void Show(Colour value) => Element.Colour = value;
}

/// <summary>Offered to templates: shows a number as a <see cref="UIDigitTextComponent"/>.</summary>
public sealed class DigitTextBinder : AElementBinder<UIDigitTextComponent, int>
{
    protected override void Show(int value) => Element.Value = value;
}
