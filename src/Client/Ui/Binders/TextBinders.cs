using Platform;

namespace Game.UI;

public class TextBinder : AElementBinder<Label, string?>, ILocalised
{
    public bool MakeUpperCase { get; init; }

    /// <summary>One that is not enabled reads its text when it is.</summary>
    public void OnLanguageChanged()
    {
        if (ActiveAndEnabled && Target is not IBindersNotifier { ReadyForBind: false }) Rebind();
    }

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
