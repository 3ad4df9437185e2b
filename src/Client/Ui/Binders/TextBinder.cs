using Platform;

namespace Game.UI;

public class TextBinder : AElementBinder<Label, string?>, ILocalised
{
    public bool MakeUpperCase { get; init; }

    /// <summary>One that is not enabled reads its text when it is.</summary>
    public void OnLanguageChanged()
    {
        if (ActiveAndEnabled && Target is not IBindersNotifier { ReadyForBind: false })
            Rebind();
    }

    protected override void Show(string? value) => Element.Text = (MakeUpperCase ? value?.ToUpperInvariant() : value) ?? "";
}
