using Platform;

namespace Game.UI;

public class TextBinder : AElementBinder<Label, string?>, ILocalised
{
    public bool MakeUpperCase { get; init; }

    protected override void Show(string? value) => Element.Text = (MakeUpperCase ? value?.ToUpperInvariant() : value) ?? "";
}
