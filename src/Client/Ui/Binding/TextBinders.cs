using Platform;

namespace Game.UI;

/// <summary>A text into a label.</summary>
public sealed class TextBinder : ABinder<string?>
{
    Label? label;

    public Label? Label { get => label; init => label = value; }
    public bool MakeUpperCase { get; init; }

    protected override void Show(string? value) => Own(ref label).Text = (MakeUpperCase ? value?.ToUpper() : value) ?? "";
}

/// <summary>The colour of a label.</summary>
public sealed class TextColorBinder : ABinder<Colour>
{
    Label? label;

    public Label? Label { get => label; init => label = value; }

    protected override void Show(Colour value) => Own(ref label).Colour = value;
}
