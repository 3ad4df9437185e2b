using Platform;

namespace Game.UI;

public class TextBinder : AElementBinder<Label, string?>
{
    public bool MakeUpperCase { get; init; }

    protected override void Show(string? value) => Element.Text = (MakeUpperCase ? value?.ToUpperInvariant() : value) ?? "";
}

/// <summary>For a text with tags. Every label reads them, unless it is told not to.</summary>
public sealed class RichTextBinder : TextBinder;

public sealed class TextColorBinder : AElementBinder<Label, Colour>
{
    protected override void Show(Colour value) => Element.Colour = value;
}

public sealed class DigitTextBinder : AElementBinder<UIDigitTextComponent, int>
{
    protected override void Show(int value) => Element.Value = value;
}
